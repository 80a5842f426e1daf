import {wrenfieldPicturesURL} from '#/core/wrenfieldPages'

export type LessonDetails = {
  title: string
  type: string
  imageUrl?: string
  whatIsIt: string[]
  whyDoWe: string[]
  supporting: string[]
}

const titlePatterns = [
  /<span class="page-title">(.*?)<\/span>/s,
  /<h1(?:\s[^>]*)?>(.*?)<\/h1>/s,
  /<title>(.*?)<\/title>/s,
]
const typePattern = /<dt>Type<\/dt>\s*<dd>(.*?)<\/dd>/s
/** Captures the URL of the lesson's picture without its query. A URL that begins with "?" is captured as a whole. */
const picturePattern = /<img\s+style="width:\s*100%;\s*"\s+src="(\?[^"]*|[^"?]+)[^"]*"/
/** Matches the path of a picture in the school service's file storage. */
const storedPicturePattern = /lesson_pictures[^"]*\.(?:jpe?g|png|gif)(?=")/i

const withoutTags = (text: string) => text.replace(/<[^>]*>/g, '')

function itemsOf(block: string) {
  if (block.includes('<li>')) {
    return [...block.matchAll(/<li>(.*?)<\/li>/gs)].map(([, item = '']) => withoutTags(item.trim()))
  }
  return block
    .split(/<p>|<br\s*\/?>/)
    .map(piece => withoutTags(piece).trim())
    .filter(Boolean)
}

/**
 * Patterns for a section of the page. There are several, since the HTML has changed over the years. The first one that
 * finds any items counts.
 */
const patternsOf = (heading: string) => [
  new RegExp(`<h3>${heading}</h3>\\s*<ul>(.*?)</ul>`, 's'),
  new RegExp(`<h[234]>${heading}</h[234]>\\s*<ul>(.*?)</ul>`, 's'),
  new RegExp(`<h3>${heading}</h3>(.*?)(?:<h|<div class="activity)`, 's'),
]

const sectionOf = (page: string, ...headings: string[]) =>
  headings
    .flatMap(patternsOf)
    .map(pattern => itemsOf(pattern.exec(page)?.[1] ?? ''))
    .find(items => items.length > 0) ?? []

/** Extracts the texts and the picture from the school service's page about a lesson. Its HTML is never rendered. */
export function parseLessonDetails(page: string): LessonDetails {
  const storedPath = storedPicturePattern.exec(page)?.[0]
  return {
    title: titlePatterns.flatMap(pattern => pattern.exec(page)?.[1] || [])[0]?.trim() ?? '',
    type: typePattern.exec(page)?.[1]?.trim() ?? '',
    imageUrl: picturePattern.exec(page)?.[1] ?? (storedPath && wrenfieldPicturesURL + storedPath),
    whatIsIt: sectionOf(page, 'What is it\\?'),
    whyDoWe: sectionOf(page, 'Why do we do it\\?'),
    supporting: sectionOf(page, 'Supporting interest at home:', 'How to help at home\\?'),
  }
}
