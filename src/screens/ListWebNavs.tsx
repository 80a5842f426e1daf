import {useEffect} from 'react'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {LinkRows, type Links} from './LinkRows'

/** In the editor's preview: which list, and the title as it is being written. */
export type ListOverride = {portalOverride?: {name: string; title?: string}}

/** Titles that open web pages. */
export function ListWebNavs({navigation, route, portalOverride}: Partial<ScreenProps<'listWebNavs'>> & ListOverride) {
  const {navName = '', txtName} = route?.params ?? {}
  const isPreview = Boolean(portalOverride)
  useEffect(() => {
    if (!isPreview) Analytics.logEvent(`view_${navName}`)
  }, [isPreview, navName])

  const name = portalOverride?.name ?? navName
  const links = useRead(() => Database.fetchValueOnce<Links>(`content/${name}`), [name])
  return (
    <ScreenContainer navigation={navigation} title={portalOverride?.title ?? txtName} wait={links}>
      <LinkRows links={links.value} navigation={navigation} />
    </ScreenContainer>
  )
}
