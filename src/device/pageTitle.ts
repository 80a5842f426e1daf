/** A phone's screens have no page to name. */
export const showPageTitle = (_title: string) => () => {}
