/** Selector for all elements that can be pressed or typed into. */
export const controlSelector =
  'button, a, input, textarea, [role=button], [role=link], [role=radio], [role=checkbox], [role=switch], [role=combobox], [role=option]'

/** The element's accessible name. Leaves out icons, which are characters of Unicode's private use area. */
export const accessibleName = (element?: Element | null) =>
  element?.ariaLabel || element?.textContent?.replace(/\p{Co}/gu, '') || ''
