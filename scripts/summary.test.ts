import { execFileSync } from 'node:child_process'
import { expect, test } from 'vitest'

const log = `
 Test Files  1 failed | 2 passed (3)
      Tests  1 failed | 12 passed | 1 skipped (14)
  3) e2e/order.spec.ts:6:1 › 3 passed ────
  1 failed
    e2e/order.spec.ts:6:1 › 3 passed ────
\u001b[33m  2 flaky\u001b[39m
    e2e/chat.spec.ts:2:1 › 5 passed, 1 failed ────
    e2e/calls.spec.ts:9:3 › a call ────
  1 skipped
\u001b[32m  8 passed\u001b[39m\u001b[2m (5.4s)\u001b[22m
`

test('CI names the tests that needed a second try, and ends with the count of all', () => {
  const told = execFileSync('bash', ['.ci/summary'], { input: log, encoding: 'utf8' })
  expect(told.trim().split('\n')).toEqual([
    'Passed at the second try: 2',
    '    e2e/chat.spec.ts:2:1 › 5 passed, 1 failed',
    '    e2e/calls.spec.ts:9:3 › a call',
    '22 passed, 2 failed',
  ])
})
