import {LinkListView} from '#/blocks/links/LinkListView'
import {SurroundingsContext} from '#/blocks/surroundings'
import type {Navigation} from '#/core/routes'

/** Addresses by their titles, as older screens store them. */
export type Links = Record<string, string>

export const LinkRows = ({links, navigation}: {links?: Links | null; navigation?: Navigation}) => (
  <SurroundingsContext value={{navigation}}>
    <LinkListView
      item={{type: 'link_list', rows: Object.entries(links ?? {}).map(([navName, url]) => ({navName, url}))}}
    />
  </SurroundingsContext>
)
