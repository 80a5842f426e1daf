import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {withThe} from '#/core/withArticle'
import {share} from '#/device/share'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Lottie} from '#/ui/Lottie'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import shareApp from '#resources/animations/shareApp.json'
import {QRCode} from './QRCode'

const {width, height} = Glob.get('dimensions')

/** Invites others to the app with a link, or with a QR code of that link. */
export function ShareApp({route}: ScreenProps<'shareApp'>) {
  const {userWantsToInstallMobileApp} = route?.params ?? {}
  const {names} = Rex.getConfig() ?? {}
  const link = useRead(() => Database.fetchShareLink(), [])

  // Opening the screen completes the tutorial task "viewShareApp", unless the user came to install the app.
  useScreenView('shareApp', {tutorialTask: userWantsToInstallMobileApp ? undefined : 'viewShareApp'})

  const onShare = () => {
    Analytics.logEvent('touch_shareApp_shareButton')
    if (link.value) share(link.value).catch(() => {})
  }

  return (
    <ScreenContainer
      title={userWantsToInstallMobileApp ? 'Install the App' : 'Share This App'}
      wait={link}
      style={styles.body}
    >
      <Lottie source={shareApp} autoPlay style={styles.scene} />
      <Text style={styles.invitation}>
        Invite others to join you in {withThe(names?.nickname || names?.full || '')} app:
      </Text>
      <Button text="Share" icon="send" onPress={onShare} />
      <View style={styles.code}>
        <QRCode text={link.value ?? ''} size={height / 4} />
      </View>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  body: {width: 0.9 * width, paddingHorizontal: 0, paddingTop: 0},
  scene: {height: height / 2.6},
  invitation: {marginBottom: 10, fontSize: 18},
  code: {marginTop: 15, alignItems: 'center'},
})
