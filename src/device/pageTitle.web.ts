const titles = [{title: document.title}]

/** The newest screen names the page; once it is gone, the one below does again. */
export function showPageTitle(title: string) {
  const entry = {title}
  titles.push(entry)
  document.title = title
  return () => {
    titles.splice(titles.indexOf(entry), 1)
    document.title = titles.at(-1)?.title ?? ''
  }
}
