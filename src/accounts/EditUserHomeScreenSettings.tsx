import {useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import {mayArrangeHome} from '#/core/portals'
import type {Member} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {Lottie} from '#/ui/Lottie'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {saveOrQueue} from '#/ui/save'
import {Text} from '#/ui/Text'
import homeScreen from '#resources/animations/homeScreen.json'

/**
 * Who arranged the member's home screen:
 * - `own`: the member
 * - `default`: the app, since the member has switched back to its default
 * - `untouched`: the app, since the member hasn't tried to arrange it yet
 * - `fixed`: the app, which doesn't let members arrange it
 */
function arrangementOf(member?: Member | null) {
  const wasArranged = member?.tasks?.done?.customizeHomeScreen
  if (wasArranged && !member.homeScreenSettings?.useDefaultPortalsForHomeScreen) return 'own'
  if (!mayArrangeHome()) return 'fixed'
  return wasArranged ? 'default' : 'untouched'
}

// All platforms show these texts, including those that mention Android.
const texts = {
  fixed: ["You're using this app's default arrangement for your home screen."],
  untouched: [
    "You can customize your app's home screen by pressing down on any portal icon for 2 seconds. It's just like how you rearrange the apps on your Android phone.",
  ],
  default: [
    "You're using this app's default arrangement for your home screen.",
    "If you want, you can customize your app's home screen by pressing down on any portal icon for 2 seconds, just like how you rearrange the apps on your Android phone.",
  ],
  own: [
    "You've customized the arrangement of portals on your app's home screen ✨",
    "If you want, you can go back to using this app's default arrangement for your home screen:",
  ],
}

/** Explains how to arrange the home screen, and can reset it to the app's default. */
export function EditUserHomeScreenSettings({navigation}: ScreenProps<'editUserHomeScreenSettings'>) {
  const member = useRead(() => Database.fetchAllUserData(), [])
  const [isSwitching, setIsSwitching] = useState(false)

  const tryNow = () => {
    Analytics.logEvent('touch_editUserHomeScreenSettings_tryCustomizing')
    // Past the profile, back to the home screen.
    navigation.pop(2)
  }
  const switchBack = async () => {
    Analytics.logEvent('touch_editUserHomeScreenSettings_useDefault')
    setIsSwitching(true)
    // Shows the message for at least a second. The app reloads after the change is stored: reloading earlier would
    // cancel the request.
    const minimumTime = new Promise(resolve => setTimeout(resolve, 1000))
    // biome-ignore lint/correctness/useHookAtTopLevel: not a hook, though its name begins with "use".
    const outcome = await saveOrQueue(Database.useDefaultPortalsForHomeScreen())
    await minimumTime
    if (outcome === true) Util.reloadApp()
    else setIsSwitching(false)
  }

  const arrangement = arrangementOf(member.value)
  return (
    <ScreenContainer title="Your Home Screen" style={{paddingTop: 0}}>
      <Lottie source={homeScreen} autoPlay loop={false} style={styles.scene} />
      <SectionHeading style={styles.heading}>Personalize your home screen</SectionHeading>
      {member.isLoading || member.failure ? (
        <LoadingOrErrorView wait={member} />
      ) : (
        <>
          {texts[arrangement].map(text => (
            <Text key={text} style={styles.text}>
              {text}
            </Text>
          ))}
          {arrangement === 'untouched' ? <Button text="Try it now" onPress={tryNow} /> : null}
          {arrangement === 'own' && !isSwitching ? (
            <Button text="Switch back to the default" onPress={switchBack} />
          ) : null}
          {isSwitching ? (
            <>
              <ActivityIndicator color="gray" accessibilityLabel="Reloading" />
              <Text style={styles.switching}>Reloading your app...</Text>
            </>
          ) : null}
        </>
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  scene: {height: Glob.get('dimensions').height / 3},
  heading: {marginTop: 10, marginBottom: 10},
  text: {marginBottom: 15, fontSize: 16},
  switching: {marginTop: 5, color: Glob.get('gray'), textAlign: 'center'},
})
