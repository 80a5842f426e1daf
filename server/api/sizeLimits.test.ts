import {deepEqual} from 'node:assert/strict'
import {test} from 'node:test'
import {nodeFrom} from '../database/node.ts'
import {clientWriteLimits, isWithinSizeLimits} from './sizeLimits.ts'

test('a member’s record can’t grow beyond its size limit, but may shrink, and the inbox doesn’t count', () => {
  const member = (answers: number, messages: number) => {
    const texts = (count: number) => Array.from({length: count}, () => 'x'.repeat(1000))
    const ann = {email: 'ann@example.org', savedFormAnswers: texts(answers), notifications: {all: texts(messages)}}
    return nodeFrom({apps: {school: {users: {ann}}}})
  }
  const writes = [{keys: ['apps', 'school', 'users', 'ann', 'savedFormAnswers']}]
  // The limit is 500,000 characters. Each answer has 1000, so 500 answers and the e-mail address are too long.
  const isAllowed = (from: number, to: number, messages = 0) =>
    isWithinSizeLimits(clientWriteLimits, writes, member(from, messages), member(to, messages))
  deepEqual(
    [isAllowed(0, 400, 900), isAllowed(0, 600), isAllowed(499, 500), isAllowed(700, 600)],
    [true, false, false, true],
  )
})
