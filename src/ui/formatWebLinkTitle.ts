/** Uses a URL as a title, without its scheme and "www.". */
export const formatWebLinkTitle = (link: string) =>
  ['https', 'http', '://', 'www.'].reduce((title, part) => title.replace(part, ''), link)
