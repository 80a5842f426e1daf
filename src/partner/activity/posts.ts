import dayjs from 'dayjs'
import {wfFullName} from '#/core/names'
import type {ClassroomPost} from '#/core/partnerRecords'
import type {PostNames} from '#/core/postTokens'
import {normalizeForSearch} from '#/core/text'

/** A photo in which the school hasn't tagged the children yet. */
export const isUntagged = ({photo_url, staff_unprocessed}: ClassroomPost) => Boolean(photo_url && staff_unprocessed)

const profileLink = /<a\b[^>]*\shref=(?:"[^"]*"|'[^']*')\s*class=["']profile-link["'][^>]*>(.*?)<\/a>/s

/**
 * The author's name, read from the post's HTML: from `author`, which is a link, or else from the first profile link in
 * the text.
 */
const signatureOf = ({author, author_id, html}: ClassroomPost) =>
  (author ? />([^<]*)</.exec(author) : author_id && html ? profileLink.exec(html) : null)?.[1] ?? ''

export function authorOf(post: ClassroomPost, users: PostNames['users'] = {}) {
  if (isUntagged(post)) return 'Untagged Photo'
  const user = post.author ? undefined : users[post.author_id ?? '']
  return user ? wfFullName(user) : signatureOf(post)
}

export type FeedPost = ClassroomPost & {searchableAuthor: string; searchableText: string}

const timeOf = ({date}: ClassroomPost) => dayjs(date ?? null).valueOf() || 0

/** Sorts posts, newest first, and prepares them for searching. */
export const sortedFeed = (posts: ClassroomPost[]): FeedPost[] =>
  posts
    .map(post => ({post, time: timeOf(post)}))
    .sort((a, b) => b.time - a.time)
    .map(({post}) => ({
      ...post,
      searchableAuthor: normalizeForSearch(signatureOf(post)),
      searchableText: normalizeForSearch(post.html ?? ''),
    }))

type PostFilters = {
  /** A classroom's id, or "all". */
  classroom: string
  query: string
}

export function filterPosts(posts: FeedPost[], {classroom, query}: PostFilters) {
  const normalizedQuery = normalizeForSearch(query)
  return posts.filter(
    ({classroom_id, searchableAuthor, searchableText}) =>
      (classroom === 'all' || String(classroom_id) === classroom) &&
      (searchableAuthor.includes(normalizedQuery) || searchableText.includes(normalizedQuery)),
  )
}
