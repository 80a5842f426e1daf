const titles = [{title: document.title}]

/**
 * Sets the page's title to that of a newly opened screen. The returned function restores the title of the screen below.
 */
export function showPageTitle(title: string) {
  const entry = {title}
  titles.push(entry)
  document.title = title
  return () => {
    titles.splice(titles.indexOf(entry), 1)
    document.title = titles.at(-1)?.title ?? ''
  }
}
