import {wfFullName} from '#/core/names'
import type {Child, ClassroomPost} from '#/core/partnerRecords'
import {nameOfToken, type PostNames, postPieces} from '#/core/postTokens'
import type {InboxEntry, PortalMetadata} from '#/core/records'
import {searchItems} from '#/core/search'
import {truncate} from '#/core/text'

type CommonFields = {
  key: string
  title?: string
  body?: string
  date: Date
  /** Shown instead of `date` if the time of day is unknown. In such items, `date` is only used for sorting. */
  day?: string
  searchableText: string
}

/** The newest post of a feed that the member follows. */
type FeedPreview = {portal: PortalMetadata & {key: string}; media?: string}
/** The latest activity of a child at the connected school. `posts` begins with the newest. */
type ChildPreview = {child: Child; posts: ClassroomPost[]}

export type InboxItem = CommonFields &
  (
    | {entry: InboxEntry; feed?: undefined; activity?: undefined}
    | {feed: FeedPreview; entry?: undefined; activity?: undefined}
    | {activity: ChildPreview; entry?: undefined; feed?: undefined}
  )

export const entryItem = (entry: InboxEntry): InboxItem => {
  const {key, title, body, date} = entry
  return {key, title, body, date, searchableText: `${body ?? ''} ${title ?? ''}`, entry}
}

type Feed = {
  activityFeedID?: string
  title?: string
  portalMetadata: FeedPreview['portal']
  userIsSubscribed: boolean
  mostRecentPost: {message?: string; media?: string; timestamp?: string} | null
}

export function feedItems(feeds: Feed[]) {
  return feeds.flatMap(({activityFeedID, title, portalMetadata, userIsSubscribed, mostRecentPost}): InboxItem[] => {
    const {message, media, timestamp} = mostRecentPost ?? {}
    if (!activityFeedID || !userIsSubscribed || !timestamp) return []
    return [
      {
        key: activityFeedID,
        title,
        body: message && `"${message}"`,
        date: new Date(timestamp),
        searchableText: `${title ?? ''} ${message || (media ? 'image photo picture' : '')}`,
        feed: {portal: portalMetadata, media},
      },
    ]
  })
}

/** Replaces tokens like `[child_7]` by the names of people and lessons. Tokens of unknown people stay. */
const replaceTokens = (text: string | undefined, names: PostNames) =>
  postPieces(text)
    .map(piece => {
      if (typeof piece === 'string') return piece
      return nameOfToken(piece, names) ?? (piece.kind === 'lesson' ? 'a lesson' : piece.token)
    })
    .join('')

function summaryOf({normalized_text, photo_url}: ClassroomPost, names: PostNames) {
  const text = replaceTokens(normalized_text, names)
  if (text.trim()) return truncate(text, 72)
  return photo_url ? 'Shared a classroom photo' : 'New classroom activity'
}

/** Days without a time are sorted as 5:00 UTC, which is about midnight in New York. */
const timeOf = ({date = ''}: ClassroomPost) => new Date(isDateOnly(date) ? `${date}T05:00:00.000Z` : date)
const isDateOnly = (date = '') => date !== '' && !date.includes('T')
const millisecondsOf = (date: Date) => date.getTime() || 0

export function childItems(child: Child, activity: ClassroomPost[], names: PostNames): InboxItem[] {
  const posts = [...activity].sort((a, b) => millisecondsOf(timeOf(b)) - millisecondsOf(timeOf(a)))
  const [latest] = posts
  if (!latest) return []
  const title = wfFullName(child)
  const body = summaryOf(latest, names)
  return [
    {
      key: `wf-activity-${child.id}`,
      title,
      body,
      date: timeOf(latest),
      day: isDateOnly(latest.date) ? latest.date : undefined,
      searchableText: `${title} Wrenfield Activity ${body}`,
      activity: {child, posts},
    },
  ]
}

/** Merges the lists, newest first. Items with the same time keep their order. */
export const newestFirst = (...sources: InboxItem[][]) =>
  sources.flat().sort((a, b) => millisecondsOf(b.date) - millisecondsOf(a.date))

export const filters = [
  {key: 'all', text: 'Show All'},
  {key: 'important', text: 'Important'},
  {key: 'notifications', text: 'Notifications'},
  {key: 'chatsAndFeeds', text: 'Chats & Feeds'},
] as const
export type Filter = (typeof filters)[number]['key']

/**
 * Whether an entry is about a new post or reply in a feed. Most filters hide these entries, because the feed has a row
 * of its own.
 */
const isAboutFeed = ({entry}: InboxItem) =>
  Boolean(entry?.portalID) &&
  / (posted a new message|replied to your post|replied to a thread you're in)$/.test(entry?.title ?? '')

const isReplyToOwnPost = ({entry}: InboxItem) => / replied to your post$/.test(entry?.title ?? '')

/** Whether each filter shows an item. */
const filterRules: Record<Filter, (item: InboxItem, all: InboxItem[]) => unknown> = {
  all: () => true,
  // Also shows replies to the member's own posts in feeds that they don't follow. These feeds have no row.
  important: (item, all) =>
    !isAboutFeed(item) || (isReplyToOwnPost(item) && all.every(({feed}) => feed?.portal.key !== item.entry?.portalID)),
  notifications: item => item.entry?.notificationDetails && !isAboutFeed(item),
  chatsAndFeeds: item => (!item.entry || item.entry.chat) && !isAboutFeed(item),
}

type Options = {phrase: string; filter: Filter; isDeleting: boolean}

/**
 * Returns the items that match the search and the filter. While the member deletes messages (`isDeleting`), feeds and
 * children are hidden, since only messages can be deleted.
 */
export function chooseItems(items: InboxItem[], {phrase, filter, isDeleting}: Options) {
  const found = phrase ? searchItems(items, phrase, 'searchableText') : items
  return found.filter(item => filterRules[filter](item, items) && (item.entry || !isDeleting))
}
