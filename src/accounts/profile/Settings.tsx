import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {capitalize} from '#/core/text'
import {withThe} from '#/core/withArticle'
import {clipped} from '#/device/clipped'
import {alertIfRemoved} from '#/people/alertIfRemoved'
import {signOut} from '#/people/signOut'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {headingColorOnWhite} from '#/ui/appColors'
import {HeaderAnimation} from '#/ui/HeaderAnimation'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {greetings, timeOfDay} from '#/ui/timeOfDay'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {useClock} from '#/ui/useToday'
import {useWhen} from '#/ui/useWhen'
import {PrivacyAndTerms} from '../PrivacyAndTerms'
import {AccountRows} from './AccountRows'
import {AppRows} from './AppRows'
import {unsentWarning} from './unsentWarning'
import {VersionLine} from './VersionLine'

const {width, height} = Glob.get('dimensions')

/**
 * The member's profile in an app. It opens at once, and the rows appear as their data loads. The parameter
 * `checkRefresh` reloads the home screen.
 */
export function Settings({route}: ScreenProps<'settings'>) {
  const showDialog = useDialog()
  const reading = useRead(() => Database.fetchAllUserData(), [])
  useOnRefocus(() => void reading.refetchSilently())
  const member = reading.value
  const seemsRemoved = member !== undefined && !member?.email
  useWhen(seemsRemoved, () => alertIfRemoved())

  const confirmSignOut = async () => {
    const message = await unsentWarning()
    showDialog({
      title: 'Do you want to sign out?',
      message,
      cancel: {text: 'Cancel'},
      confirm: {
        text: 'Sign out',
        onPress: () => {
          Analytics.logEvent('touch_settings_logoutConfirm')
          void signOut()
        },
      },
    })
  }

  const time = useClock(timeOfDay)
  const {greeting, sky} = greetings[time]
  const {names} = Rex.getConfig() ?? {}
  const appName = names?.nickname || names?.full || ''
  const heading = [styles.heading, {color: headingColorOnWhite()}]

  return (
    <ScreenContainer title="Profile" outerStyle={{backgroundColor: sky}} style={styles.page}>
      <View style={styles.scene}>
        <HeaderAnimation time={time} width={width} onPress={() => Analytics.logEvent('touch_settings_headerImage')} />
      </View>
      <View style={styles.rows}>
        <Text role="heading" style={heading}>
          {member?.firstName ? `${greeting}, ${member.firstName}` : greeting}
        </Text>
        <View style={styles.divider} />
        <AccountRows member={member} checkRefresh={route?.params?.checkRefresh} onSignOut={confirmSignOut} />
        <Text role="heading" style={heading}>
          {Util.appIsStandalone() ? `${capitalize(withThe(appName))} App` : `You're in ${appName}`}
        </Text>
        <View style={styles.divider} />
        <AppRows member={member} />
        <PrivacyAndTerms style={styles.terms} />
        <VersionLine />
      </View>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  // Makes the rest of the screen white, even if the rows don't fill it.
  page: {minHeight: height, paddingHorizontal: 0, paddingTop: 0, backgroundColor: 'white'},
  scene: {maxHeight: 0.4 * height, ...clipped},
  rows: {paddingHorizontal: 20},
  heading: {marginTop: 20, marginBottom: 10, fontSize: 24},
  terms: {marginTop: 15, fontSize: 14, color: asTextOnWhite('#b4b4b4'), textAlign: 'center'},
  divider: {
    height: StyleSheet.hairlineWidth,
    marginBottom: 5,
    marginHorizontal: -20,
    backgroundColor: Glob.get('light gray'),
  },
})
