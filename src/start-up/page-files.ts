import areas from 'virtual:pages'

/** The code of a page, by way of its area's table. */
export async function loadPage(route: string) {
  const [, area] = route.split('/')
  const { default: files } = await areas[area!]!()
  return files[`/src/${route}.vue`]!()
}
