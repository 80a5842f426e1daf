import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {openAppStoreOrReload} from '#/ui/newerVersion'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

/** Replaces the home screen if the app's data needs a newer version of the program. */
export const ForcedUpdate = () => (
  <View style={styles.view}>
    <Text style={[styles.text, styles.title]}>Your version of this app is no longer supported.</Text>
    <Touchable style={styles.button} onPress={openAppStoreOrReload}>
      <Text style={styles.label}>UPDATE APP</Text>
    </Touchable>
    <Text style={[styles.text, styles.reason]}>
      We know forcing an update like this can be annoying, and we really are sorry we have to do it now. But, to fix
      bugs and keep improving the app, we very occasionally have to make core changes to our database. When the database
      is updated, old versions of the app will stop working, like what happened here. We promise not to do this
      frequently! Thanks for using this app :)
    </Text>
  </View>
)

const {width, height} = Glob.get('dimensions')
const gray = 'rgba(75, 75, 75, 1)'
const styles = StyleSheet.create({
  // Makes the text readable on any background picture.
  view: {
    margin: 20,
    paddingBottom: 0.05 * height,
    alignItems: 'center',
    borderRadius: 10,
    backgroundColor: 'rgba(255, 255, 255, 0.94)',
  },
  text: {color: gray, textAlign: 'center'},
  title: {fontSize: 0.04 * height, marginVertical: 0.05 * height, paddingHorizontal: 0.08 * width},
  button: {
    width: 0.719 * width,
    height: 0.063 * height,
    borderRadius: 0.075 * height,
    borderWidth: 1,
    borderColor: gray,
    backgroundColor: 'rgba(200, 200, 200, 1)',
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: {fontSize: 0.03 * height, color: gray},
  reason: {fontSize: 0.02 * height, marginTop: 0.2 * height, paddingHorizontal: 0.12 * width},
})
