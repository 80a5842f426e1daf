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

function Dynamic({contentTitle: title, portalContent}: PreviewedScreen) {
  // `StoredDynamic` reads its data again whenever it gets a new object.
  const portalOverride = useMemo(
    (): Routes['dynamic']['portalOverride'] => ({...portalContent, title, isFromMiniScreen: true}),
    [title, portalContent],
  )
  return <StoredDynamic portalOverride={portalOverride} />
}

const Page = ({contentTitle, portalContent}: PreviewedScreen) => {
  const {url}: {url?: string} = portalContent ?? {}
  return <NavWebView title={contentTitle} URL={url} isFromMiniScreen />
}

/** Screens that can be previewed before they are stored. */
export const previews: Record<string, ComponentType<PreviewedScreen>> = {
  listWebNavs: ({navName = '', contentTitle}) => <StoredList portalOverride={{name: navName, title: contentTitle}} />,
  listWebNavsSplit: ({navName = '', contentTitle}) => (
    <StoredSplitList portalOverride={{name: navName, title: contentTitle}} />
  ),
  webNav: Page,
  webStatic: Page,
  pdfDocument: Page,
  dynamic: Dynamic,
  events: ({navName, portalContent}) => <StoredEvents navName={navName} portalContentOverride={portalContent} />,
  activityFeed: ({navName, portalContent}) => <StoredFeed navName={navName} portalContentOverride={portalContent} />,
  root: ({globalConfigOverride}) => <firstScreens.root isFromMiniScreen globalConfigOverride={globalConfigOverride} />,
  covid19form: () => <Covid19Form />,
}
