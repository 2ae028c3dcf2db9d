// @unocss-include
import { memberApi, type GiftCourseKind, type GiftPackCourses, type GiftPackKey } from '@/api/MemberApi'
import { push, relaunch, type Page } from '@/shell'

/**
 * The icon and ground values are class names that UnoCSS picks up from this source text, thanks to
 * the mark at the top. They must stay whole literals, as names put together at run time wouldn't
 * be found.
 */
export const packs = {
  newbie_pack: {
    level: '初级',
    text: '从呼吸和站姿开始，轻松入门',
    icon: 'i-ph-plant-duotone',
    ground: 'bg-deep text-white',
  },
  veteran_pack: {
    level: '进阶',
    text: '已有基础，练得更深更稳',
    icon: 'i-ph-mountains-duotone',
    ground: 'vip-ground',
  },
}

/**
 * Any key other than newbie_pack gives the veteran pack.
 */
export const packOf = (key: string) => (key === 'newbie_pack' ? packs.newbie_pack : packs.veteran_pack)

export const heldPack = () => memberApi.getReceiveStatus({ keys: ['newbie_pack', 'veteran_pack'] })

export const enterPack = (key?: GiftPackKey) => relaunch('/pages/users/gift_receive/detail', { key })

/** Whoever holds a pack has nothing more to choose, and is led to it. True for everybody else. */
export async function mayChoose(page: Page) {
  const { key, receive_time } = await heldPack()
  // The member may have left while the server was asked, and relaunch would then pull them out of
  // another page. The result is false even so, because it depends on receive_time alone.
  if (receive_time && page.alive) await enterPack(key)
  return !receive_time
}

/**
 * Three of the pages already carry a query, so an id must be added to it and not put after a
 * second question mark.
 */
const kinds = {
  course: {
    title: '系统课',
    icon: 'i-ph-stack-duotone',
    page: '/pages/shortvideo/detail/index?newMemberGift=true',
  },
  fallow_course: {
    title: '跟练课',
    icon: 'i-ph-person-simple-tai-chi-duotone',
    page: '/pages/stalking/detail/index?newMemberGift=true',
  },
  meditation_course: { title: '冥想课', icon: 'i-ph-headphones-duotone', page: '/pages/meditate/audio' },
  video: {
    title: '录播课',
    icon: 'i-ph-monitor-play-duotone',
    page: '/pages/video/detail/index?newMemberGift=true',
  },
}

/** In the server's order, without the kinds that are empty or unknown. */
export const groupsOf = (all?: GiftPackCourses) =>
  (Object.keys(all ?? {}) as GiftCourseKind[]).flatMap((kind) => {
    const courses = all?.[kind]
    // An unknown kind has no entry in kinds and an empty one no courses; the empty array makes
    // flatMap leave either out.
    return kinds[kind] && courses?.length ? [{ kind, ...kinds[kind], courses }] : []
  })

export const openCourse = (kind: GiftCourseKind, id: number) => push(kinds[kind].page, { id })

/**
 * Minutes are rounded down: 59 gives 59秒, 60 and 119 both give 1分钟.
 */
export const durationText = (seconds: number) =>
  seconds < 60 ? `${seconds}秒` : `${Math.floor(seconds / 60)}分钟`
