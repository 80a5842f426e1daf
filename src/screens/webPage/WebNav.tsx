import {useIsFocused} from '@react-navigation/native'
import type {ScreenProps} from '#/core/routes'
import {completeURL, isContactLink} from '#/core/text'
import {mustOpenExternally} from '#/device/WebPage'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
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
  const {navName = '', title, url, onPickURL, ...otherParams} = route?.params ?? {}
  const isLink = Boolean(url)
  const content = useRead(
    async () => (isLink ? {title, url} : ((await readScreen<Content>(navName)) ?? {})),
    [isLink, navName, title, url],
  )
  const {value: page} = content
  const link = page && completeURL(page.url || build.missingPageURL)
  const opensInBrowser =
    link && (page?.openURLExternally || isAppStoreReviewer() || isContactLink(link) || mustOpenExternally(link))

  useWhen(link, linkURL => {
    Analytics.logEvent('view_webNav', {
      key: navName,
      title: page?.title,
      url: linkURL,
      ...(isLink && {dataPassedFromPreviousScreen: true}),
    })
  })
  // If the user has opened another screen while this one was loading, waits until they return. Otherwise, `goBack`
  // would close that other screen.
  const isFocused = useIsFocused()
  useWhen(opensInBrowser && isFocused ? link : null, linkURL => {
    Util.openURL(linkURL)
    navigation.goBack()
  })

  if (!link || opensInBrowser) {
    // `txtName` is the title on the screen's tile.
    const name = 'txtName' in otherParams ? otherParams.txtName : title
    return <ScreenFrame title={name} wait={content} />
  }
  return <NavWebView URL={link} title={page.title || title || link} onPickURL={onPickURL} />
}
