import {StyleSheet} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Lottie} from '#/ui/Lottie'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import picture from '#resources/animations/viewAsMember.json'

/** Hides the admin's controls until the app restarts. */
export function ViewAsMember({navigation, route}: ScreenProps<'viewAsMember'>) {
  const view = () => {
    Util.alert(
      "You're viewing everything as member now",
      'To get your admin superpowers back, just close and reopen this app 🦸',
    )
    route?.params?.turnOffAdminPrivileges?.()
    navigation.popToTop()
  }

  return (
    <ScreenContainer title="View as Member">
      <Lottie source={picture} autoPlay style={styles.picture} />
      <Text style={[Style.get('headerText'), styles.header]}>
        Want to know <Text style={styles.exactly}>exactly</Text> what your app looks like to your members?
      </Text>
      <Text style={styles.text}>
        Just press the button below. And when you're done viewing as a member, close and reopen this app to get your
        superpowers back again.
      </Text>
      <Button text="View as Member" icon={iconIDs.eye} onPress={view} />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  picture: {height: Glob.get('dimensions').height / 3},
  header: {marginTop: 10},
  exactly: {fontStyle: 'italic'},
  text: {fontSize: 16, lineHeight: 22, marginTop: 12, marginBottom: 24},
})
