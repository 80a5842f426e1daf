/** Titles of the open screens. The last screen is in front. */
const openScreens: {title: string}[] = []

/** Adds the title of a newly opened screen. Returns a function that removes it again. */
export function registerScreenTitle(title: string) {
  const entry = {title}
  openScreens.push(entry)
  return () => void openScreens.splice(openScreens.indexOf(entry), 1)
}

export const frontScreenTitle = () => openScreens.at(-1)?.title
