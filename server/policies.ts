/*
 * Serves two policy texts as whole HTML pages, each under its own name below `policy/`. The page
 * is built from title, intro and sections anew for each request.
 */
import type { Studio } from './core.ts'
import { privacyPolicy, userAgreement, type Policy } from './data/policies.ts'

/** The web host of the two texts that everybody agrees to. */
export function policies({ get }: Studio) {
  const serve = (file: string, policy: Policy) =>
    get(
      `policy/${file}`,
      () => new Response(page(policy), { headers: { 'Content-Type': 'text/html; charset=utf-8' } }),
    )
  serve('yhxy.html', userAgreement)
  serve('yszc.html', privacyPolicy)
}

/**
 * The first entry of a section is its heading, and each one after it becomes a paragraph, so a
 * section with a heading alone gets no paragraphs.
 */
const page = ({ title, intro, sections }: Policy) => `<!doctype html>
<html lang="zh-CN">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { margin: 0; padding: 24px 20px 48px; color: #1B1E25; font: 15px/1.8 system-ui, 'PingFang SC', 'Noto Sans CJK SC', sans-serif }
  h1 { margin: 0 0 16px; font-size: 22px; font-weight: 500 }
  h2 { margin: 28px 0 8px; font-size: 16px; font-weight: 500 }
  p { margin: 0 0 8px; color: #4A5454 }
</style>
<h1>${title}</h1>
<p>${intro}</p>
${sections.map(([heading, ...texts]) => `<h2>${heading}</h2>${texts.map((text) => `<p>${text}</p>`).join('')}`).join('\n')}
</html>`
