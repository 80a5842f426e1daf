import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {LinkRows, type Links} from './LinkRows'
import {type LinkScreenProps, useLinkScreen} from './useLinkScreen'

/** A list of links to web pages. */
export function ListWebNavs(props: LinkScreenProps) {
  const {name, title} = useLinkScreen(props)
  const links = useRead(async () => (name ? Database.fetchValueOnce<Links>(`content/${name}`) : null), [name])
  return (
    <ScreenContainer title={title} wait={links}>
      <LinkRows links={links.value} />
    </ScreenContainer>
  )
}
