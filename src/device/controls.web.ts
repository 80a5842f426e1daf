/** Finds whatever can be pressed or typed into. */
export const controls =
  'button, a, input, textarea, [role=button], [role=link], [role=radio], [role=checkbox], [role=switch], [role=combobox], [role=option]'

/** What a screen reader calls it: icons are letters of no language. */
export const nameOf = (element?: Element | null) =>
  element?.ariaLabel || element?.textContent?.replace(/\p{Co}/gu, '') || ''
