/** Titles of the open screens. The last screen is in front. */
const open: {title: string}[] = []

/** Adds the title of a newly opened screen. Returns a function that removes it again. */
export function showScreenTitle(title: string) {
  const entry = {title}
  open.push(entry)
  return () => void open.splice(open.indexOf(entry), 1)
}

export const titleInFront = () => open.at(-1)?.title
