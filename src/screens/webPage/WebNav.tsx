import type {ScreenProps} from '#/core/routes'
import {completeURL, isForPhone} from '#/core/text'
import {opensExternally} from '#/device/WebPage'
import {viewerIsDemo} from '#/people/viewerIsDemo'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {useWhen} from '#/ui/useWhen'
import {build} from '#build/build'
import {readScreen} from '../readScreen'
import {NavWebView} from './NavWebView'

type Content = {url?: string; title?: string; openURLExternally?: boolean}

/** A web page or document: either a link from another screen, or a screen of the app. */
export function WebNav({navigation, route}: ScreenProps<'webNav'>) {
  const {navName = '', title, url, onPickURL, ...tile} = route?.params ?? {}
  const isLink = Boolean(url)
  const content = useRead(
    async () => (isLink ? {title, url} : ((await readScreen<Content>(navName)) ?? {})),
    [isLink, navName, title, url],
  )
  const {value: page} = content
  const link = page && completeURL(page.url || build.missingPageURL)
  const opensOutside = link && (page?.openURLExternally || viewerIsDemo() || isForPhone(link) || opensExternally(link))

  useWhen(link, to => {
    Analytics.logEvent('view_webNav', {
      key: navName,
      title: page?.title,
      url: to,
      ...(isLink && {dataPassedFromPreviousScreen: true}),
    })
    if (!opensOutside) return
    Util.openURL(to)
    navigation.goBack()
  })

  if (!link || opensOutside) {
    const name = 'txtName' in tile ? tile.txtName : title
    return <ScreenFrame title={name} wait={content} />
  }
  return <NavWebView URL={link} title={page.title || title || link} onPickURL={onPickURL} />
}
