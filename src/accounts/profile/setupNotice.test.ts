import {isSetupGuideNew} from './setupNotice'

const now = Date.parse('2027-03-15T12:00:00Z')
const viewed = {done: {viewParentSetupInstructions: true}} as const

test.each([
  ['a new member', '2027-03-01T12:00:01Z', null, true],
  ['a member for two weeks', '2027-03-01T12:00:00Z', null, false],
  ['a new member who has opened the guide', '2027-03-14T12:00:00Z', viewed, false],
  ['a new member whose tasks are loading', '2027-03-14T12:00:00Z', undefined, false],
  ['a member without a joining date', undefined, null, false],
])('%s (joined %s, tasks %j) sees the set-up guide marked as new: %s', (_, createdAtTimestamp, tasks, isMarked) => {
  expect(isSetupGuideNew({createdAtTimestamp}, tasks, now)).toBe(isMarked)
})
