import type {Portal} from '#/core/records'
import {defaultHome} from './chooseHome'

const news: Portal = {navName: 'news'}
const feed: Portal = {navName: 'feed', portalType: 'activityFeed', restrictedToFeedSubscribers: true}

type Case = [
  description: string,
  member: {customized?: boolean; wantsDefaults?: boolean},
  defaults: Portal[],
  hiddenFeeds: string[],
  /** Null if the member's own arrangement is shown. */
  expected: string[] | null,
]

test.each<Case>([
  ['the member never arranged it', {}, [news, feed], [], ['news', 'feed']],
  ['the member arranged it', {customized: true}, [news], [], null],
  ['the member arranged it, but wants the defaults', {customized: true, wantsDefaults: true}, [news], [], ['news']],
  ['the member wants the defaults, but there are none', {customized: true, wantsDefaults: true}, [], [], null],
  ['the member never arranged it, and there are no defaults', {}, [], [], null],
  ['one of the defaults is a hidden feed', {}, [news, feed], ['feed'], ['news']],
  ['the only default is a hidden feed', {}, [feed], ['feed'], null],
])('what the home screen shows if %s', (_, member, defaults, hiddenFeeds, expected) => {
  const home = defaultHome({
    tasks: member.customized ? {done: {customizeHomeScreen: true}} : null,
    settings: {useDefaultPortalsForHomeScreen: member.wantsDefaults},
    defaults,
    hiddenFeeds,
  })
  expect(home?.map(({navName}) => navName) ?? null).toEqual(expected)
})
