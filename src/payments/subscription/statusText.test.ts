/*
 * Checks the words of statusText against a fixed clock, so that the results don't depend on the
 * day of the test run.
 */
import {statusText} from './statusText'

/**
 * Months count from 0, so this is noon on March 10, 2026, local time.
 */
const now = new Date(2026, 2, 10, 12)
const inSeconds = (...day: [number, number, number, number?, number?]) => new Date(...day).getTime() / 1000

// The last trial ended one minute before now, so it no longer has a start to announce.
test.each([
  [{status: 'active'}, 'Active'],
  [{status: 'past_due'}, 'Past_due'],
  [{status: 'trialing', trial_end: inSeconds(2026, 3, 2)}, 'Starts on Apr 2, 2026'],
  [{status: 'trialing', trial_end: inSeconds(2026, 3, 2), cancel_at_period_end: true}, 'Canceled'],
  [{status: 'trialing', trial_end: inSeconds(2026, 2, 10, 11, 59)}, 'Trialing'],
])('%j is shown as "%s"', (subscription, word) => {
  expect(statusText({id: 'sub', ...subscription}, now.getTime())).toBe(word)
})
