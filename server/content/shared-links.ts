import type { Studio } from '../core.ts'

/** What posters and shared cards lead to, by the word that their link begins with. */
const pages = {
  course: 'pages/course/detail/index',
  video: 'pages/video/detail/index',
  shortvideo: 'pages/shortvideo/detail/index',
  stalking: 'pages/stalking/detail/index',
  stalkingSeries: 'pages/stalking/series/detail',
  activity: 'pages/activity/detail/index',
  newsDetail: 'pages/news/detail/index',
  partnerShare: 'pages/index/index',
  applyShare: 'pages/partner/advisory/apply',
}

/** Whoever scans a code or follows a link lands in the app, which gets the link as a whole. */
export function sharedLinks({ get }: Studio) {
  for (const [word, page] of Object.entries(pages)) {
    get(word, ({ request }) => {
      const Location = `../#/${page}?q=${encodeURIComponent(request.url)}`
      return new Response(null, { status: 302, headers: { Location } })
    })
  }
}
