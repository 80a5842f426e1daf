/** Finds whatever can be pressed or typed into. */
export const controls =
  'button, a, input, textarea, [role=button], [role=link], [role=radio], [role=checkbox], [role=switch], [role=option]'

export const nameOf = (element?: Element | null) => element?.ariaLabel || element?.textContent || ''
