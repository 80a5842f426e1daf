import assert from 'node:assert/strict'
import {test} from 'node:test'
import {processEach} from './backgroundJobs.ts'
import {Tree} from './database/tree.ts'

test('a failing item changes nothing and doesn’t stop the others, and a recurring error is logged once', context => {
  const loggedErrors = context.mock.method(console, 'error', () => {})
  const now = context.mock.method(performance, 'now', () => 0)
  const records = new Tree()
  const run = () =>
    processEach(records, [1, 2, 3, 4], item => {
      records.update({[`seen/${item}`]: true})
      if (item % 3 > 0) throw new Error('Full')
    })
  // The first run logs the error. The last run logs it again, since the error hasn't occurred for more than a minute by
  // then.
  for (const second of [1, 2, 59, 118, 179]) {
    now.mock.mockImplementation(() => second * 1000)
    run()
  }
  assert.deepEqual(records.get('seen'), {3: true})
  assert.equal(loggedErrors.mock.callCount(), 2)
})

test('a long job pauses for other requests, and continues in its next run', context => {
  let time = 0
  context.mock.method(performance, 'now', () => time)
  const records = new Tree()
  const remaining = () => [1, 2, 3, 4, 5].filter(item => !records.get(`done/${item}`))
  const run = () =>
    processEach(
      records,
      remaining(),
      item => {
        records.update({[`done/${item}`]: true})
        time += 60
      },
      time + 100,
    )
  const remainingCounts = [1, 2, 3].map(() => {
    run()
    return remaining().length
  })
  assert.deepEqual(remainingCounts, [3, 1, 0])
})
