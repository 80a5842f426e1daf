import {type ComponentType, useMemo} from 'react'
import type {Routes} from '#/core/routes'
import {lazyComponent} from '#/ui/lazyComponent'
import type {PreviewedScreen} from '#/ui/previews'
import {firstScreens} from './firstScreens'

const Covid19Form = lazyComponent(() => import('#/tailored/campus/Covid19Form'))
const DynamicScreen = lazyComponent(() => import('#/screens/Dynamic'))
const EventsScreen = lazyComponent(() => import('#/screens/events/Events'))
const FeedScreen = lazyComponent(() => import('#/screens/feed/ActivityFeed'))
const ListScreen = lazyComponent(() => import('#/screens/ListWebNavs'))
const SplitListScreen = lazyComponent(() => import('#/screens/ListWebNavsSplit'))
const NavWebView = lazyComponent(() => import('#/screens/webPage/NavWebView'))

// `isFromMiniScreen` tells a screen that it is only a preview.

function Dynamic({contentTitle: title, portalContent}: PreviewedScreen) {
  // `DynamicScreen` reads its data again whenever `portalOverride` is another object.
  const portalOverride = useMemo(
    (): Routes['dynamic']['portalOverride'] => ({...portalContent, title, isFromMiniScreen: true}),
    [title, portalContent],
  )
  return <DynamicScreen portalOverride={portalOverride} />
}

const Page = ({contentTitle, portalContent}: PreviewedScreen) => {
  const {url}: {url?: string} = portalContent ?? {}
  return <NavWebView title={contentTitle} URL={url} isFromMiniScreen />
}

/**
 * Screens that can be previewed before they are stored, by portal type. There are two exceptions: `root` is the home
 * screen, and `covid19form` is the `navName` of a built-in screen.
 */
export const screenPreviews: Record<string, ComponentType<PreviewedScreen>> = {
  listWebNavs: ({navName = '', contentTitle}) => <ListScreen portalOverride={{name: navName, title: contentTitle}} />,
  listWebNavsSplit: ({navName = '', contentTitle}) => (
    <SplitListScreen portalOverride={{name: navName, title: contentTitle}} />
  ),
  webNav: Page,
  webStatic: Page,
  pdfDocument: Page,
  dynamic: Dynamic,
  events: ({navName, portalContent}) => <EventsScreen navName={navName} portalContentOverride={portalContent} />,
  activityFeed: ({navName, portalContent}) => <FeedScreen navName={navName} portalContentOverride={portalContent} />,
  root: ({globalConfigOverride}) => <firstScreens.root isFromMiniScreen globalConfigOverride={globalConfigOverride} />,
  covid19form: () => <Covid19Form />,
}
