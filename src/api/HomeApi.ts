/*
 * Gathers the requests behind the home tab and the course catalogue, and gives each an answer type
 * where the callers rely on one. A call picks its path from a table, hands its values to
 * `memberRequest` and returns that promise, so no state is kept and no order of calls is needed
 * here. Values for `get` go inside `params`, while `read` takes them directly as its second
 * argument. Rows of follow-along courses, audios and short videos borrow their types from the
 * neighbouring API modules.
 */
import { memberRequest } from '@/ums'
import type { FollowCourse } from './FollowCourseApi'
import type { MeditationAudio, MeditationListRequest } from './MeditationApi'
import type { CardProvider } from './records/orders'
import type { ShortVideoCourse, ShortVideoListRequest } from './ShortVideoApi'
import type { Amount, Banner, CmsMaterial, Id, PagedList, PageQuery } from './types'
import type { LabelGroup } from './records/labels'

/**
 * Several paths also stand in the tables of other modules, such as `shortvideo/meditation/list`
 * for audios, so a changed path has to be changed there too.
 */
const urls = {
  material: 'mix/cms/index/material/detail',
  getList: 'shortvideo/course/list',
  getArticleList: 'mix/cms/index/material/list',
  getLiveCourse: 'hall/course/index/course-plan/list',
  getGift: 'activity/member/gift/available-gift',
  getCardProvider: 'card/member/card/can-consume',
  getproduct: 'mall/product/set?key=new_products_recommend&size=4',
  followsort: 'shortvideo/follow-course/sort',
  indexCourse: 'hall/course/index/course-plan/new-home-list',
  videoHotList: 'mix/video/index/hot-list',
  followHotList: 'shortvideo/follow-course/list',
  meditateHotList: 'shortvideo/meditation/list',
  labelList: 'shortvideo/label-group/list',
  followlast: 'shortvideo/follow-course/member/lastStudy',
  meditatelast: 'shortvideo/meditation/member/lastStudy',
  videoTree: 'shortvideo/course/category/tree',
  categoryList: 'shortvideo/course/category-course-list',
  getPublishConfig: 'platform/index/publish-config/detail',
}

/**
 * The label alone decides which banners come back. The type admits `undefined` in place of the
 * list, so callers have to allow for a label without banners.
 */
const banners = (label: string) =>
  memberRequest.get<CmsMaterial<Banner[] | undefined>>(urls.material, { params: { label } })

/** The home tab and the catalogue: banners, rankings, categories, and what was studied last. */
export const homeApi = {
  urls,

  getList: (body: object) => memberRequest.read(urls.getList, body),
  getArticleList: (query: object) => memberRequest.get(urls.getArticleList, { params: query }),
  getBannerList: () => banners('yoga_homepage_banner'),
  getBannerMediList: () => banners('meditation'),
  getBannerStalkList: () => banners('follow_banner'),
  getLiveCourse: (body: object) => memberRequest.read(urls.getLiveCourse, body),
  getGift: (query: object) => memberRequest.get(urls.getGift, { params: query }),
  getCardProvider: (query: { org_id: Id } | { biz_key: 'shortVideo' }) =>
    memberRequest.get<CardProvider>(urls.getCardProvider, { params: query }),
  // The path already carries its query, which asks for a size of 4, so no `params` are passed.
  getproduct: () => memberRequest.get<MallProduct[]>(urls.getproduct),
  followsort: (query: object) => memberRequest.get(urls.followsort, { params: query }),
  // Reads the same path as the banners but leaves the answer untyped, since `banners` would
  // promise a list of `Banner`.
  getcoachList: () => memberRequest.get(urls.material, { params: { label: 'coach_recommend' } }),
  indexCourse: (hallId: Id) =>
    memberRequest.get<HomeClass[]>(urls.indexCourse, { params: { hall_id: hallId } }),

  videoHotList: (query: PageQuery) =>
    memberRequest.get<PagedList<HotVideo>>(urls.videoHotList, { params: query }),
  /** `tag` joins the ids of labels with commas. */
  followHotList: (
    query: PageQuery & { sort?: 'play_count_sum'; keyword?: string; tag?: Id; is_avatars?: true },
  ) => memberRequest.get<PagedList<FollowCourse>>(urls.followHotList, { params: query }),
  // Sorting is a pair here, such as `['play_count_sum', 'desc']`, whereas `followHotList` takes
  // the bare field name.
  meditateHotList: (body: MeditationListRequest) =>
    memberRequest.read<PagedList<MeditationAudio>>(urls.meditateHotList, body),
  // Shares its path with `getList`, but fixes the shapes of request and answer.
  shortHotList: (body: ShortVideoListRequest) =>
    memberRequest.read<PagedList<ShortVideoCourse>>(urls.getList, body),

  /** Scope 1 holds the labels of follow-along courses. */
  labelList: (body: { scopes: 1 }) => memberRequest.read<LabelGroup[]>(urls.labelList, body),
  // Course and progress lie flat in one record, both in seconds: a `study_time` of 150 with a
  // `course_duration` of 600 is a quarter done.
  followlast: () => memberRequest.read<(FollowCourse & LastStudy)[]>(urls.followlast),
  meditatelast: () => memberRequest.read<(MeditationAudio & LastStudy)[]>(urls.meditatelast),
  // The kind is a word here, but a number in `categoryList`.
  videoTree: (query: { type: 'meditation' | 'follow_course' | 'course' }) =>
    memberRequest.get<CourseCategory[]>(urls.videoTree, { params: query }),
  /** The courses of a category by its sub-categories; type 1 follow-along, 0 system courses. */
  categoryList: (body: { id: Id; course_type: 0 | 1; tag?: Id }) =>
    memberRequest.read<CategorySection[]>(urls.categoryList, body),
  /** "internal" keeps outsiders from applying as coaches. */
  getPublishConfig: () => memberRequest.get<{ coach_publish_range?: string }>(urls.getPublishConfig),
}

export interface MallProduct {
  product_id: number
  supplier_id: number
  thumb_url: string
  price: Amount
  actual_price?: Amount
  discount_fee?: Amount
  /** The price for members who pay with a card. */
  discounts?: { card?: Amount }
}

/** A coming online class, in the short form of the home tab. */
export interface HomeClass {
  id: number
  hall_id: number
  start_time: string
  /**
   * `string & {}` admits any other text while editors still suggest the two known values, so code
   * that branches on it needs a default case.
   */
  plan_type: 'in_class' | 'today' | (string & {})
  course: { name: string; picture: string | null }
  /**
   * Null when the class has no coach to show, so check it before reading the name.
   */
  coach: { name: string; avatar: string | null } | null
}

export interface HotVideo {
  id: number
  title: string
  cover: string
  video_count: Amount
}

export interface LastStudy {
  /** 0 stopped in the middle. */
  study_state: number
  /** Seconds reached. */
  study_time: number
}

export interface CourseCategory {
  id: number
  name: string
  icon: string
  /**
   * Nests to any depth; a walk down the tree must accept a category without this field.
   */
  children?: CourseCategory[]
}

export interface CategorySection {
  name: string
  /**
   * May be missing or null as well as empty. Only fields that both course types share can be read
   * before narrowing.
   */
  courses?: (FollowCourse | ShortVideoCourse)[] | null
}
