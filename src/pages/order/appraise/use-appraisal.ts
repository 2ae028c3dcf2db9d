/*
 * Holds one appraisal from the form to the finished comment. The booking loads first, because the
 * tags need its organisation; then either the stored comment or the tags follow. Sending checks
 * the stars and the words, submits, and switches to showing what the server has. A single flag,
 * hasComment, tells the two states apart and locks the score.
 */
import { computed, reactive, ref } from 'vue'
import { listOf, recordOf } from '@/api/answers'
import { bookingApi } from '@/api/BookingApi'
import { courseCommentApi, type CommentTag } from '@/api/CourseCommentApi'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { dialog, onShow, toast, type Query } from '@/shell'

/** By stars. */
export const startList = ['', '非常差', '差', '一般', '很棒', '超赞']

/** What a member says about a class: written here once, then only shown. */
export function useAppraisal({ orderId = '', hallId = '', type }: Query) {
  const booking = useLatest(() =>
    bookingApi.getBookingDetail({ id: orderId, hall_id: hallId }).then(recordOf),
  )
  const allTags = useLatest((orgId: number) => courseCommentApi.getCommentTagList(orgId).then(listOf))
  const comment = useLatest(() => courseCommentApi.getOrderComment(orderId, hallId).then(recordOf))

  const hasComment = ref(type === 'view')
  const star = ref(0)
  const checked = ref<CommentTag[]>([])
  const message = ref('')
  // All tags are loaded once, so another score swaps them without a request.
  const tags = computed(() => (allTags.value ?? []).filter(({ match_score }) => match_score === star.value))

  async function load() {
    const found = await booking.run()
    if (!found) return
    if (hasComment.value) await showComment()
    else await allTags.run(found.organization_id)
  }
  onShow(() => {
    // A booking that is already there isn't loaded again, while a show after a failed load tries
    // once more.
    if (needLogin({ once: true }) && !booking.value) void load()
  })

  async function showComment() {
    // Set before the answer comes, so the form is locked even if the comment can't be read; the
    // chosen stars then stay.
    hasComment.value = true
    const found = await comment.run()
    if (found) star.value = found.coach_score
  }

  const [busy, once] = useBusy()
  async function submit() {
    // Needs a loaded booking, and its own ids are sent rather than those of the address.
    const { id, coach_id, hall_id, organization_id } = booking.value!
    const body = {
      course_plan_order_id: id,
      coach_id,
      hall_id,
      coach_score: star.value,
      content: message.value,
      org_id: organization_id,
      comment_tags: tags.value.filter((tag) => checked.value.includes(tag)).map((tag) => tag.id),
    }
    // After a failure the booking is read again: status 2 counts as sent and goes on to show the
    // comment, anything else throws the first error.
    try {
      await courseCommentApi.submitComment(body, hall_id)
      toast('提交成功')
    } catch (error) {
      // The studio may have it from an earlier try whose answer was lost.
      if ((await booking.run())?.comment_status !== 2) throw error
    }
    await showComment()
  }

  return reactive({
    booking,
    comment,
    hasComment,
    star,
    tags,
    checked,
    message,
    busy,
    load,
    showComment,
    /** Each score has tags of its own. */
    choose(score: number) {
      if (hasComment.value) return
      star.value = score
      checked.value = []
    },
    toggle(tag: CommentTag) {
      // A shorter list means that the tag was checked: from [a, b], tapping b leaves [a], while
      // tapping c removes nothing and gives [a, b, c].
      const others = checked.value.filter((one) => one !== tag)
      checked.value = others.length < checked.value.length ? others : [...others, tag]
    },
    submitCommentVaild: () =>
      once(async () => {
        if (!star.value) return toast('请选择评分')
        // Trimming only decides whether to ask; the message is sent as it was written. The
        // question is part of the guarded action, so no second tap gets in while it is open.
        const isSure =
          message.value.trim() || (await dialog({ title: '确认信息', content: '确定不填写评价直接提交？' }))
        if (isSure) await submit()
      }),
  })
}
