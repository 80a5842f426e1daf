const open: {title: string}[] = []

/** The newest screen is in front; once it is gone, the one below is again. */
export function showScreenTitle(title: string) {
  const entry = {title}
  open.push(entry)
  return () => void open.splice(open.indexOf(entry), 1)
}

export const titleInFront = () => open.at(-1)?.title
