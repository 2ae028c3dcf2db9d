/*
 * Turns a saved application into the fields of the form, and the filled form into the body that is
 * sent. `formOf` also gives the blank form when nothing was saved. `missingIn` has to find nothing
 * before `bodyOf` is called, because `bodyOf` takes the required fields as present. The remaining
 * helpers give the page its texts and switch items of a choice on and off.
 */
import type { ApplicationBody, ClassDirection, CoachApplication } from '@/api/records/coach-application'
import type { UploadedFile } from '@/hooks/outside/use-upload'

/** An application while it is filled in: pictures come with their addresses. */
export interface ApplicationForm
  extends
    Partial<
      Pick<ApplicationBody, 'avatar' | 'name' | 'gender' | 'birthday' | 'initial_teaching_year' | 'profile'>
    >,
    Pick<ApplicationBody, 'class_direction' | 'class_mode'> {
  /**
   * For showing only: `bodyOf` sends the path in `avatar`, so whoever sets one has to set the
   * other.
   */
  avatarUrl?: string
  photos: UploadedFile[]
  honours: UploadedFile[]
}

export const albums = {
  photos: { title: '个人风采照', hint: '（建议尺寸750*460px，最多5张）', max: 5 },
  honours: { title: '个人荣誉', hint: '（选填，最多3张）', max: 3 },
}

/**
 * Paths and addresses belong together by their index. A path without an address is shown by the
 * path itself, and null in place of the paths gives an empty list.
 */
const filesOf = (paths?: string[] | null, urls?: string[] | null): UploadedFile[] =>
  (paths ?? []).map((path, index) => ({ path, url: urls?.[index] ?? path, name: path }))

/**
 * The server's nulls become undefined, which the optional fields of the form expect; the lists are
 * there from the start, so the form can add to them without a check.
 */
export const formOf = (saved?: CoachApplication): ApplicationForm => ({
  avatar: saved?.avatar ?? undefined,
  avatarUrl: saved?.avatar_url ?? undefined,
  name: saved?.name,
  gender: saved?.gender ?? undefined,
  birthday: saved?.birthday ?? undefined,
  initial_teaching_year: saved?.initial_teaching_year ?? undefined,
  class_direction: saved?.class_direction ?? [],
  class_mode: saved?.class_mode ?? [],
  profile: saved?.profile ?? undefined,
  photos: filesOf(saved?.display_pics, saved?.display_pics_url),
  honours: filesOf(saved?.certificate_pics, saved?.certificate_pics_url),
})

/** In the order in which the form asks for them. */
const labels = {
  avatar: '头像',
  name: '姓名',
  gender: '性别',
  birthday: '生日',
  initial_teaching_year: '授课年份',
  class_direction: '擅长方向',
  class_mode: '授课方式',
  profile: '个人介绍',
  photos: albums.photos.title,
}

/** The label of the first field that is still empty. */
export function missingIn(form: ApplicationForm) {
  // An empty array is truthy, so lists need a test of their own.
  const isEmpty = (value: unknown) => (Array.isArray(value) ? !value.length : !value)
  // `Object.entries` keeps the order of `labels`, so the topmost gap is named first. Honours have
  // no label there and so may stay empty.
  return Object.entries(labels).find(([field]) => isEmpty(form[field as keyof typeof labels]))?.[1]
}

/** Of a form in which nothing is missing. */
export function bodyOf(form: ApplicationForm): ApplicationBody {
  // The cast checks nothing at run time; an empty field would go out as undefined.
  const { avatar, name, gender, birthday, initial_teaching_year, profile } = form as Required<ApplicationForm>
  const pathsOf = (files: UploadedFile[]) => files.map(({ path }) => path)
  // The modes are copied before sorting, since `sort` would otherwise reorder the form's own list.
  // Without honours the key `certificate_pics` is left out altogether.
  return {
    avatar,
    name,
    gender,
    birthday,
    initial_teaching_year,
    class_direction: form.class_direction,
    class_mode: [...form.class_mode].sort(),
    profile,
    display_pics: pathsOf(form.photos),
    ...(form.honours.length > 0 && { certificate_pics: pathsOf(form.honours) }),
  }
}

/** One that the list lacks isn't named. */
export const directionNames = (directions: ClassDirection[], ids: number[] | null) =>
  directions
    .filter(({ id }) => ids?.includes(id))
    .map(({ name }) => name)
    .join('、')

export const genderName = (gender?: number | null) => (gender === 1 ? '男' : '女')

/**
 * Gives a new list and leaves the old one as it was: `[1, 2]` with 2 gives `[1]`, and `[1]` with 2
 * gives `[1, 2]`. Items are compared by identity, so equal objects count as different.
 */
export const toggled = <Item>(items: Item[], item: Item) =>
  items.includes(item) ? items.filter((one) => one !== item) : [...items, item]
