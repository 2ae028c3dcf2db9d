/*
 * Loads a coach and the courses in the chosen mode, and leads to the reservation. The page's query
 * fixes which modes are offered; `tab` picks one, and the courses, their prices and the
 * reservation all follow it.
 */
import { computed, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { classModes, type ClassMode } from '@/api/records/coaching'
import type { PrivateCourse } from '@/api/records/private-classes'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { atApplePrice } from '@/hooks/trade/apple-price'
import { phone, push, usePage } from '@/shell'
import { memberPoint } from '../member-point'

/** The modes that the list was asked for, such as "2,3"; online when it names none. */
function modesIn(text = ''): ClassMode[] {
  // Whole entries are compared, and the result follows the order of `classModes`, not of the text.
  const named = Object.values(classModes).filter((mode) => text.split(',').includes(String(mode)))
  return named.length ? named : [classModes.online]
}

/** One coach, and their courses in one mode at a time. */
export function useCoachDetail() {
  const { coach_id = '', hall_id = '', class_mode } = usePage().query
  const modes = modesIn(class_mode)
  const tab = ref(0)
  const mode = computed(() => modes[tab.value]!)
  const isOnline = computed(() => mode.value === classModes.online)
  const showsAddress = class_mode !== String(classModes.online)

  const courses = useLatest(() =>
    privateCourseApi.getprivatecourse({ page: 1, hall_id, coach_id, class_mode: mode.value }).then(listOf),
  )
  // `immediate` makes the first load too; later ones come with each change of mode.
  watch(mode, () => courses.run(), { immediate: true })

  const coach = useLatest((member_point?: string) =>
    privateCourseApi.coachDetail({ id: coach_id, member_point }),
  )
  // Asked at once without a position, so the page needn't wait for one. When a point is found, the
  // coach is asked for again with it. A page opened for online classes alone doesn't ask for the
  // position.
  void coach.run()
  if (showsAddress) void memberPoint().then((point) => (point ? coach.run(point) : undefined))

  // Apple's price applies only to online courses on an iPhone; in person the ordinary one stands
  // there too.
  const priceOf = (course: PrivateCourse) =>
    (phone.os === 'ios' && isOnline.value ? atApplePrice(course) : course).price

  function reserve({ course_id }: PrivateCourse) {
    if (!needLogin()) return
    return push('/pages/privatecourse/cooperate/reserve', {
      course_id,
      coach_id,
      hall_id,
      classMode: mode.value,
    })
  }

  return { coach, showsAddress, modes, tab, isOnline, courses, priceOf, reserve }
}
