import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {NavBar} from '#/ui/NavBar'
import {Text} from '#/ui/Text'

/** The member's own place. */
export function Settings({navigation}: ScreenProps<'settings'>) {
  const signOut = async () => {
    Analytics.logEvent('touch_settings_signOut')
    await Database.logoutUser()
    Rex.setLoginStatus(false)
    Util.reloadApp()
  }

  return (
    <View style={styles.screen}>
      <NavBar navigation={navigation} text="Profile" />
      <Text style={styles.who}>{Firebase.getUser()?.email}</Text>
      <Button text="Sign out" onPress={signOut} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: 'white'},
  who: {textAlign: 'center', fontSize: 16, marginVertical: 30},
})
