/**
 * Does nothing, since phones have no page title. In browsers it sets the title, and the returned function restores the
 * previous one.
 */
export const showPageTitle = (_title: string) => () => {}
