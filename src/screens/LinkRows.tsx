import {LinkListView} from '#/blocks/links/LinkListView'

/** URLs by title, as older screens store them. */
export type Links = Record<string, string>

export const LinkRows = ({links}: {links?: Links | null}) => (
  <LinkListView item={{type: 'link_list', rows: Object.entries(links ?? {}).map(([title, url]) => ({title, url}))}} />
)
