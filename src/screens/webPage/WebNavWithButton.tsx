import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {FitText} from '#/ui/FitText'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Style} from '#/ui/Style'
import {Touchable} from '#/ui/Touchable'
import {useWhen} from '#/ui/useWhen'
import {NavWebView} from './NavWebView'

/** `androidUrl` is the URL that the button opens on all platforms. */
type Content = {url?: string; title?: string; button?: {title?: string; androidUrl?: string}}

/** A web page with a button that opens another page outside the app. */
export function WebNavWithButton({route}: ScreenProps<'webNavWithButton'>) {
  const navName = route?.params?.navName ?? ''
  const content = useRead(
    async () => (navName ? Database.fetchValueOnce<Content>(`content/${navName}`) : null),
    [navName],
  )
  const {url, title, button} = content.value ?? {}
  useWhen(content.value, ({url}) => Analytics.logEvent('view_webNavWithButton', {key: navName, url}))

  if (!content.value) {
    return <ScreenFrame title={route?.params?.txtName} wait={content} />
  }
  return (
    <View style={styles.screen}>
      <NavWebView URL={url} title={title} />
      {button ? (
        <Touchable
          style={[Style.get('button'), styles.button]}
          onPress={() => button.androidUrl && Util.openURL(button.androidUrl)}
        >
          <FitText style={Style.get('normalButtonText')}>{button.title}</FitText>
        </Touchable>
      ) : null}
    </View>
  )
}

const {fullWidth, height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  screen: {flex: 1},
  button: {position: 'absolute', width: fullWidth / 2, left: fullWidth / 4, top: 0.9 * height, margin: 0},
})
