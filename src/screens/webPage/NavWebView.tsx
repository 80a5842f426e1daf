import {useRef, useState} from 'react'
import {StyleSheet} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {share} from '#/device/share'
import {canReportNavigation, WebPage, type WebPageHandle} from '#/device/WebPage'
import {Glob} from '#/services/Glob'
import {FitText} from '#/ui/FitText'
import {NavBar} from '#/ui/NavBar'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {initialURLToLoad, nextURLToLoad} from './pageToLoad'

type Props = {
  URL?: string
  title?: string
  /** If set, the user is looking for a link to insert. Called with the URL of the page that they select. */
  onPickURL?: (url: string) => void
  /** True in the editor's preview, which doesn't load the page. */
  isFromMiniScreen?: boolean
}

/** A web page or document below the app's own navigation bar. */
export function NavWebView({URL: initialURL = '', title, onPickURL, isFromMiniScreen}: Props) {
  const navigation = useNavigation()
  const [isLoading, setIsLoading] = useState(false)
  const [loadedURL, setLoadedURL] = useState(() => initialURLToLoad(initialURL))
  // The open page, which users can share or insert. For a document on a phone, this is the page of the document viewer.
  const [page, setPage] = useState({url: initialURL, canGoBack: false, canGoForward: false})
  const view = useRef<WebPageHandle>(null)
  const marginBottom = useBottomInset()

  return (
    <ScreenFrame
      navbar={
        <NavBar
          screenType="webNav"
          text={(title || initialURL).toUpperCase()}
          webViewIsLoading={isLoading}
          canGoBack={page.canGoBack}
          canGoForward={page.canGoForward}
          onPressGoBack={() => view.current?.goBack()}
          onPressGoForward={() => view.current?.goForward()}
          onShare={() => void share(page.url).catch(() => {})}
        />
      }
    >
      {isFromMiniScreen ? (
        <Text style={[Style.get('headerText'), styles.preview]}>This screen will display the website "{page.url}"</Text>
      ) : (
        <WebPage
          ref={view}
          url={loadedURL}
          hasPhoneUserAgent
          style={[styles.page, {marginBottom}]}
          onLoadingChange={setIsLoading}
          onNavigate={newPage => {
            setPage(newPage)
            // Changes only if the new page needs the document viewer, or a URL with https instead of http.
            setLoadedURL(previous => nextURLToLoad(previous, newPage.url))
          }}
        />
      )}
      {onPickURL && !canReportNavigation ? (
        <Text style={styles.note}>
          Browsers don't tell which page is open here. Copy its address, go back, and paste it into the field.
        </Text>
      ) : null}
      {onPickURL && canReportNavigation ? (
        <Touchable
          style={[Style.get('button'), styles.pick, {marginBottom}]}
          onPress={() => {
            onPickURL(page.url)
            navigation.goBack()
          }}
        >
          <FitText style={Style.get('normalButtonText')}>Use This Page</FitText>
        </Touchable>
      ) : null}
    </ScreenFrame>
  )
}

const {fullWidth} = Glob.get('dimensions')

const styles = StyleSheet.create({
  page: {flex: 1},
  preview: {margin: 20, textAlign: 'center'},
  note: {padding: 16, fontSize: 15, textAlign: 'center', backgroundColor: '#fff1dd', color: '#374151'},
  pick: {position: 'absolute', bottom: 10, width: fullWidth - 20, maxWidth: fullWidth},
})
