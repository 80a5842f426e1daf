import {activeMemberIDs, percentOf, periods, rate} from './activity'

const now = new Date(2027, 2, 29, 9, 30)
const opened = (uid: string, ...time: [number, number, number, number, number]) => ({
  uid,
  lastViewedRootAtTimestamp: new Date(...time).toISOString(),
})

test('the period of one day begins at the same time yesterday, and members without a valid date are ignored', () => {
  const members = [
    opened('minute inside', 2027, 2, 28, 9, 31),
    opened('at the edge', 2027, 2, 28, 9, 30),
    opened('three days ago', 2027, 2, 26, 9, 30),
    {uid: 'never'},
    {uid: 'odd', lastViewedRootAtTimestamp: 'yesterday'},
  ]
  expect(activeMemberIDs(1, members, now)).toEqual(['minute inside'])
  expect(activeMemberIDs(7, members, now)).toEqual(['minute inside', 'at the edge', 'three days ago'])
})

test.each([
  // In floating-point arithmetic, 29 / 200 * 100 is just below 14.5.
  [29, 200, 14],
  [1, 8, 13],
  [0, 0, 0],
])('%d of %d is %d %%', (count, all, percent) => expect(percentOf(count, all)).toBe(percent))

test.each([
  [13, 'day', 'high'],
  [12, 'day', 'mid'],
  [5, 'day', 'low'],
  [2, 'day', 'veryLow'],
  [40, 'quarter', 'mid'],
] as const)('%d %% in a %s is %s', (percent, period, rating) =>
  expect(rate(percent, periods[period].thresholds)).toBe(rating),
)
