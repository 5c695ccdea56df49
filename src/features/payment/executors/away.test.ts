import { expect, test, vi } from 'vitest'
import { wayByForm, wayTo } from './away'

test('of the form that the service sends only its fields go to the provider', () => {
  const sent: [string, string, string[][]][] = []
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(function (this: HTMLFormElement) {
    const fields = [...this.elements].map((field) => [
      field.getAttribute('name') ?? '',
      (field as HTMLInputElement).value,
    ])
    sent.push([this.action, this.method.toLowerCase(), fields])
  })
  const go = wayByForm(`<img src="x" onerror="alert()"><form action="https://pay.test/gate?charset=UTF-8" method="POST">
    <input type="hidden" name="biz_content" value="{&quot;no&quot;:&quot;P1&quot;}"><input name="submit" value="1">
    <input type="submit" value="ok"></form><script>alert()</script>`)
  go?.()
  const fields = [
    ['biz_content', '{"no":"P1"}'],
    ['submit', '1'],
  ]
  expect(sent).toEqual([['https://pay.test/gate?charset=UTF-8', 'post', fields]])
  expect(document.querySelector('form, img, script')).toBeNull()
})

test.each(['', 'javascript:alert()', 'weixin://pay'])('no way leads to "%s"', (address) => {
  expect(wayTo(address)).toBeUndefined()
  expect(wayByForm(`<form action="${address}"></form>`)).toBeUndefined()
})
