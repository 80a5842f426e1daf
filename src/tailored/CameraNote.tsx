import {StyleSheet, View} from 'react-native'
import {Text} from '#/ui/Text'

/** Shown instead of a scanner while the app has no permission to use the camera. */
export const CameraNote = ({isRefused}: {isRefused: boolean}) => (
  <View style={styles.note}>
    <Text style={styles.text}>
      {isRefused ? 'Please enable camera permission in order to use this feature.' : 'Requesting camera permission...'}
    </Text>
  </View>
)

const styles = StyleSheet.create({
  note: {flex: 1, alignItems: 'center', justifyContent: 'center', padding: 30},
  text: {fontSize: 17, textAlign: 'center'},
})
