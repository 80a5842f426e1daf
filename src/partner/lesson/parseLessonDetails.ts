import {wrenfieldPictures} from '#/core/wrenfieldPages'

export type LessonDetails = {
  title: string
  type: string
  imageUrl?: string
  whatIsIt: string[]
  whyDoWe: string[]
  supporting: string[]
}

const titles = [/<span class="page-title">(.*?)<\/span>/s, /<h1(?:\s[^>]*)?>(.*?)<\/h1>/s, /<title>(.*?)<\/title>/s]
const type = /<dt>Type<\/dt>\s*<dd>(.*?)<\/dd>/s
/** Matches the picture's URL without its query, unless the URL is nothing but a query. */
const wholePicture = /<img\s+style="width:\s*100%;\s*"\s+src="(\?[^"]*|[^"?]+)[^"]*"/
const storedPicture = /lesson_pictures[^"]*\.(?:jpe?g|png|gif)(?=")/i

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

/** Patterns for a section, since the pages' HTML has changed over the years. */
const patternsOf = (heading: string) => [
  new RegExp(`<h3>${heading}</h3>\\s*<ul>(.*?)</ul>`, 's'),
  new RegExp(`<h[234]>${heading}</h[234]>\\s*<ul>(.*?)</ul>`, 's'),
  new RegExp(`<h3>${heading}</h3>(.*?)(?:<h|<div class="activity)`, 's'),
]

const sectionOf = (page: string, ...headings: string[]) =>
  headings
    .flatMap(patternsOf)
    .map(way => itemsOf(way.exec(page)?.[1] ?? ''))
    .find(items => items.length > 0) ?? []

/** Extracts the texts and the picture from the school's page about a lesson. The page's HTML is never rendered. */
export function parseLessonDetails(page: string): LessonDetails {
  const stored = storedPicture.exec(page)?.[0]
  return {
    title: titles.flatMap(place => place.exec(page)?.[1] || [])[0]?.trim() ?? '',
    type: type.exec(page)?.[1]?.trim() ?? '',
    imageUrl: wholePicture.exec(page)?.[1] ?? (stored && wrenfieldPictures + stored),
    whatIsIt: sectionOf(page, 'What is it\\?'),
    whyDoWe: sectionOf(page, 'Why do we do it\\?'),
    supporting: sectionOf(page, 'Supporting interest at home:', 'How to help at home\\?'),
  }
}
