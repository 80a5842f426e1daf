import dayjs from 'dayjs'
import type {ListedMember} from '#/core/records'

/** IDs of the members who have opened the app in the last `days` days, counted back from `now`. */
export function activeMemberIDs(days: number, members: ListedMember[], now = new Date()) {
  const start = dayjs(now).subtract(days, 'day').valueOf()
  return members.filter(member => Date.parse(member.lastViewedRootAtTimestamp ?? '') > start).map(({uid}) => uid)
}

export const percentOf = (count: number, all: number) => Math.round((count / (all || 1)) * 100)

/** A period is rated low, mid or high if more than this percentage of the year's users were active in it. */
type Thresholds = {low: number; mid: number; high: number}

export const periods = {
  day: {days: 1, label: 'Today', duration: '24 hours', thresholds: {low: 2, mid: 5, high: 12}},
  week: {days: 7, label: 'This Week', duration: '7 days', thresholds: {low: 5, mid: 10, high: 15}},
  month: {days: 30, label: 'This Month', duration: '30 days', thresholds: {low: 10, mid: 18, high: 26}},
  quarter: {days: 90, label: 'This Quarter', duration: '90 days', thresholds: {low: 15, mid: 30, high: 40}},
}

export type Period = keyof typeof periods

export function rate(percent: number, {low, mid, high}: Thresholds) {
  if (percent > high) return 'high'
  if (percent > mid) return 'mid'
  return percent > low ? 'low' : 'veryLow'
}
