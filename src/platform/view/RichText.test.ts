import { expect, test } from 'vitest'
import { createApp } from 'vue'
import RichText from './RichText.vue'
import { setImageHost, toPlainText } from './richText'

setImageHost('https://img.velqa.test')

function draw(text: string | null, mode: 'person' | 'service') {
  const host = document.createElement('div')
  createApp(RichText, { text, mode }).mount(host)
  return host.firstElementChild as HTMLElement
}

test.each([
  ['3 > 2 &amp;&amp; 1 &lt; 2', '3 > 2 && 1 < 2'],
  ['&lt;script&gt;alert(1)&lt;/script&gt;', '<script>alert(1)</script>'],
  ['<b onclick="x()">hi</b>', '<b onclick="x()">hi</b>'],
  ['&amp;lt;b&amp;gt;', '&lt;b&gt;'],
  ['&amp;#60;img src=x onerror=alert(1)&amp;#62;', '&#60;img src=x onerror=alert(1)&#62;'],
  ['晚安&#128564;&#x1F31B;', '晚安😴🌛'],
  ['&#0; &#99999999; &nbsp;', '&#0; &#99999999; &nbsp;'],
  ['一\n\n二  三', '一\n\n二  三'],
  ['<img src="https://elsewhere.test/a.png">', '<img src="https://elsewhere.test/a.png">'],
  ['<img src="//elsewhere.test/a.png">', '<img src="//elsewhere.test/a.png">'],
  ['<img src="/\\elsewhere.test/a.png">', '<img src="/\\elsewhere.test/a.png">'],
  ['<img src="javascript:alert(1)">', '<img src="javascript:alert(1)">'],
  ['<img src=x onerror=alert(1)>', '<img src=x onerror=alert(1)>'],
])('a person’s %j reads as typed', (kept, typed) => {
  const view = draw(kept, 'person')
  expect(view.textContent).toBe(typed)
  expect(view.children).toHaveLength(0)
  expect(toPlainText(kept)).toBe(typed)
})

test.each(['person', 'service'] as const)('a text that the service left out shows nothing (%s)', (mode) => {
  expect(draw(null, mode).textContent).toBe('')
})

test('of a text that nobody can have typed only the beginning is drawn', () => {
  expect(draw('长'.repeat(100_000), 'person').textContent).toHaveLength(5000)
})

test('small pictures on the image host are drawn within a person’s text', () => {
  const view = draw('好&lt;img class="e" src="/static/e/1.png" onerror="alert(1)"&gt;的', 'person')
  expect(view.textContent).toBe('好的')
  const picture = view.querySelector('img')
  expect(picture?.getAttributeNames().filter((name) => !name.startsWith('data-v'))).toEqual([
    'src',
    'width',
    'loading',
    'alt',
  ])
  expect(picture?.src).toBe('https://img.velqa.test/static/e/1.png')
  expect(picture?.width).toBe(20)
})

test.each([
  ['<p onclick="x()" class="van-popup">一<script>x()</script></p>', '<p>一</p>'],
  ['<a href="javascript:x()">去</a><a href="https://a.test/">去</a>', '<a>去</a><a href="https://a.test/">去</a>'],
  ['<img src="/uploads/a.png"><img src="data:image/png,x">', '<img src="https://img.velqa.test/uploads/a.png">'],
  ['<iframe src="https://a.test"></iframe><custom-tag>留<b>下</b></custom-tag>', '留<b>下</b>'],
  ['<svg><a xlink:href="javascript:x()">x</a></svg><form><input></form>完', '完'],
  ['<p>一</p>\n  <p>\n  二\n三 </p>', '<p>一</p><p>二\n三 </p>'],
  [
    '<p style="color: red; position: fixed; background-color: url(https://a.test)">红</p>',
    '<p style="color: red;">红</p>',
  ],
])('of the service’s markup %j only what is harmless stays', (markup, harmless) => {
  const shown = draw(markup, 'service').innerHTML
  expect(shown.replace(/ (loading|target|rel)="\w+"|<!--.*?-->/g, '')).toBe(harmless)
})
