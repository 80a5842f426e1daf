/**
 * Uses a URL as a title, without its scheme and "www.". Removes the first occurrence of each part, even if it is in the
 * path.
 */
export const formatWebLinkTitle = (link: string) =>
  ['https', 'http', '://', 'www.'].reduce((title, part) => title.replace(part, ''), link)
