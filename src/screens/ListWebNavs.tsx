import type {Navigation} from '#/core/routes'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {LinkRows, type Links} from './LinkRows'
import {type LinkScreenProps, useLinkScreen} from './useLinkScreen'

/** Titles that open web pages. */
export function ListWebNavs({navigation, ...opened}: LinkScreenProps & {navigation?: Navigation}) {
  const {name, title} = useLinkScreen(opened)
  const links = useRead(() => Database.fetchValueOnce<Links>(`content/${name}`), [name])
  return (
    <ScreenContainer navigation={navigation} title={title} wait={links}>
      <LinkRows links={links.value} navigation={navigation} />
    </ScreenContainer>
  )
}
