import type {Portal} from '#/core/records'
import {defaultHome} from './chooseHome'

const news: Portal = {navName: 'news'}
const feed: Portal = {navName: 'feed', portalType: 'activityFeed', restrictedToFeedSubscribers: true}

type Case = [string, {customized?: boolean; wantsDefaults?: boolean}, Portal[], string[], string[] | null]

test.each<Case>([
  ['never arranged', {}, [news, feed], [], ['news', 'feed']],
  ['arranged', {customized: true}, [news], [], null],
  ['arranged, but wants the defaults', {customized: true, wantsDefaults: true}, [news], [], ['news']],
  ['wants the defaults, and there are none', {customized: true, wantsDefaults: true}, [], [], null],
  ['never arranged, and no defaults', {}, [], [], null],
  ['a feed of others', {}, [news, feed], ['feed'], ['news']],
  ['nothing but a feed of others', {}, [feed], ['feed'], null],
])('%s', (_, member, defaults, hiddenFeeds, expected) => {
  const home = defaultHome({
    tasks: member.customized ? {done: {customizeHomeScreen: true}} : null,
    settings: {useDefaultPortalsForHomeScreen: member.wantsDefaults},
    defaults,
    hiddenFeeds,
  })
  expect(home?.map(({navName}) => navName) ?? null).toEqual(expected)
})
