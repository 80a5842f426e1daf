/*
 * Fills the screen with a looping animation, a fixed status line and a text from the caller,
 * without a navigation bar. It keeps no state, so VantiloCreateDetails decides when it appears and
 * passes each new loading text.
 */
import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Lottie} from '#/ui/Lottie'
import {asTextOnWhite} from '#/ui/readable'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import animation from '#resources/animations/building.json'

/** Shown while the server builds the app. */
export const BuildingApp = ({text}: {text: string}) => (
  <ScreenContainer navbar={false}>
    <Lottie source={animation} autoPlay loop style={styles.picture} />
    <Text role="status" style={styles.title}>
      Building your app now...
    </Text>
    <Text style={styles.text}>{text}</Text>
  </ScreenContainer>
)

/**
 * Evaluated once when the module loads, so the alignment doesn't follow a later change of
 * dimensions.
 */
const textAlign = Glob.deviceHasTabletDimensions() ? 'center' : 'left'

const styles = StyleSheet.create({
  picture: {height: 0.5 * Glob.get('dimensions').height, marginTop: 40},
  title: {fontSize: 24, fontWeight: 'bold', color: Glob.get('primaryColor'), textAlign},
  text: {marginTop: 10, fontSize: 16, color: asTextOnWhite('#888'), textAlign},
})
