import {StyleSheet} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {share} from '#/device/share'
import {canShowDocuments, WebPage} from '#/device/WebPage'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {NavBar} from '#/ui/NavBar'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {useWhen} from '#/ui/useWhen'
import {build} from '#build/build'

/**
 * The key of the only page that screens of this old type show. It is stored under this name, so it can't be changed.
 */
const key = 'TODO_REMOVE_THIS_PORTAL'

type Content = {url?: string; title?: string}

export function WebStatic() {
  const content = useRead(() => Database.fetchValueOnce<Content>(`content/${key}`), [])
  const {url = '', title = ''} = content.value ?? {}
  const marginBottom = useBottomInset()
  useWhen(content.value, ({url}) => Analytics.logEvent('view_webStatic', {key, url}))

  const needsViewer = url.endsWith('.pdf') && !canShowDocuments
  const viewer = `${build.olderDocumentViewerURL}?embedded=true&url=${encodeURIComponent(url)}`
  return (
    <ScreenFrame
      navbar={<NavBar screenType="share" text={title} onShare={() => void share(`${title}: ${url}`).catch(() => {})} />}
      wait={content}
    >
      {url ? <WebPage url={needsViewer ? viewer : url} style={[styles.page, {marginBottom}]} /> : null}
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({page: {flex: 1}})
