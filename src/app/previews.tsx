import {type ComponentType, useMemo} from 'react'
import type {Routes} from '#/core/routes'
import {onDemand} from '#/ui/onDemand'
import type {PreviewedScreen} from '#/ui/previews'
import {firstScreens} from './firstScreens'

const Covid19Form = onDemand(() => import('#/tailored/campus/Covid19Form'))
const StoredDynamic = onDemand(() => import('#/screens/Dynamic'))
const StoredEvents = onDemand(() => import('#/screens/events/Events'))
const StoredFeed = onDemand(() => import('#/screens/feed/ActivityFeed'))
const StoredList = onDemand(() => import('#/screens/ListWebNavs'))
const StoredSplitList = onDemand(() => import('#/screens/ListWebNavsSplit'))
const NavWebView = onDemand(() => import('#/screens/webPage/NavWebView'))

function Dynamic({navigation, contentTitle: title, portalContent}: PreviewedScreen) {
  // The screen reads anew whenever it gets another object.
  const portalOverride = useMemo(
    (): Routes['dynamic']['portalOverride'] => ({...portalContent, title, isFromMiniScreen: true}),
    [title, portalContent],
  )
  return <StoredDynamic navigation={navigation} portalOverride={portalOverride} />
}

const Page = ({navigation, contentTitle, portalContent}: PreviewedScreen) => {
  const {url}: {url?: string} = portalContent ?? {}
  return <NavWebView navigation={navigation} title={contentTitle} URL={url} isFromMiniScreen />
}

/** The screens that can be shown before they are stored. */
export const previews: Record<string, ComponentType<PreviewedScreen>> = {
  listWebNavs: ({navigation, navName = '', contentTitle}) => (
    <StoredList navigation={navigation} portalOverride={{name: navName, title: contentTitle}} />
  ),
  listWebNavsSplit: ({navigation, navName = '', contentTitle}) => (
    <StoredSplitList navigation={navigation} portalOverride={{name: navName, title: contentTitle}} />
  ),
  webNav: Page,
  webStatic: Page,
  pdfDocument: Page,
  dynamic: Dynamic,
  events: ({navigation, navName, portalContent}) => (
    <StoredEvents navigation={navigation} navName={navName} portalContentOverride={portalContent} />
  ),
  activityFeed: ({navigation, navName, portalContent}) => (
    <StoredFeed navigation={navigation} navName={navName} portalContentOverride={portalContent} />
  ),
  root: ({navigation, globalConfigOverride}) => (
    <firstScreens.root navigation={navigation} isFromMiniScreen globalConfigOverride={globalConfigOverride} />
  ),
  covid19form: ({navigation}) => <Covid19Form navigation={navigation} />,
}
