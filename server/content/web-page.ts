/**
 * Wraps a title and ready-made markup in a complete HTML page with shared styles, and returns it
 * as a Response, which the core passes on without an envelope.
 */
const looks = `
  body { margin: 0; padding: 24px 20px 48px; color: #1B1E25; font: 15px/1.8 system-ui, 'PingFang SC', 'Noto Sans CJK SC', sans-serif }
  h1 { margin: 0 0 16px; font-size: 22px; font-weight: 500 }
  h2 { margin: 28px 0 8px; font-size: 16px; font-weight: 500 }
  p { margin: 0 0 8px; color: #4A5454 }
`

/** A page of the studio's web site. */
export function webPage(title: string, body: string, moreLooks = '') {
  // moreLooks follows looks, so its rules win at equal specificity.
  const page = `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>${looks}${moreLooks}</style>
${body}
</html>`
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
}
