/*
 * Runs the HTML cleaner inside a browser page on pairs of texts, the server's and what must be
 * left of it, and compares all results at once.
 */
import { expect, test } from '@playwright/test'

test('server texts keep their form and lose whatever could act', async ({ page }) => {
  await page.goto('')
  // A refused address costs the element its attribute, not its place: the link without an href
  // still shows its words. Script and style go with their content, while a form loses its tags and
  // keeps its text.
  const cases = [
    ['<p style="color: red">早安<br><b>瑜伽</b></p>', '<p style="color: red">早安<br><b>瑜伽</b></p>'],
    ['<img src="https://a.example/1.jpg">', '<img src="https://a.example/1.jpg" loading="lazy">'],
    ['<img src="/api/oss/1.jpg" onerror="alert(1)">', '<img src="/api/oss/1.jpg" loading="lazy">'],
    ['<img src="data:image/svg+xml,%3Csvg/%3E">', '<img loading="lazy">'],
    ['<a href="https://a.example/?a=1">看看</a>', '<a href="https://a.example/?a=1">看看</a>'],
    ['<a href=" jAvaScript:alert(1)">看看</a>', '<a>看看</a>'],
    ['<a href="weixin://pay">看看</a>', '<a>看看</a>'],
    ['<p class="fixed inset-0" id="app">盖住</p>', '<p>盖住</p>'],
    ['<script>alert(1)</script><style>* { display: none }</style>课程', '课程'],
    ['<form action="https://a.example"><input name="password">密码</form>', '密码'],
    ['<iframe src="https://a.example"></iframe>', ''],
  ]
  const clean = await page.evaluate(
    async (texts) => {
      const { cleanHtml } = await import('../../src/components/rich-text.ts')
      return texts.map(cleanHtml)
    },
    cases.map(([html]) => html!),
  )
  expect(clean).toEqual(cases.map(([, expected]) => expected))
})
