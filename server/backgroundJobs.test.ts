import assert from 'node:assert/strict'
import {test} from 'node:test'
import {processEach} from './backgroundJobs.ts'
import {Tree} from './database/tree.ts'

test('a failing item changes nothing, doesn’t stop the others, and is logged once while it keeps failing', context => {
  const complaints = context.mock.method(console, 'error', () => {})
  const now = context.mock.method(performance, 'now', () => 0)
  const records = new Tree()
  const round = () =>
    processEach(records, [1, 2, 3, 4], each => {
      records.update({[`seen/${each}`]: true})
      if (each % 3 > 0) throw new Error('Full')
    })
  for (const second of [1, 2, 59, 118, 179]) {
    now.mock.mockImplementation(() => second * 1000)
    round()
  }
  assert.deepEqual(records.get('seen'), {3: true})
  assert.equal(complaints.mock.callCount(), 2)
})

test('a long job pauses for other requests, and continues in its next run', context => {
  let time = 0
  context.mock.method(performance, 'now', () => time)
  const records = new Tree()
  const left = () => [1, 2, 3, 4, 5].filter(each => !records.get(`done/${each}`))
  const round = () =>
    processEach(
      records,
      left(),
      each => {
        records.update({[`done/${each}`]: true})
        time += 60
      },
      time + 100,
    )
  const rounds = [1, 2, 3].map(() => {
    round()
    return left().length
  })
  assert.deepEqual(rounds, [3, 1, 0])
})
