import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {Confetti} from '#/ui/Confetti'
import {Lottie} from '#/ui/Lottie'
import {asTextOnWhite} from '#/ui/readable'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import animation from '#resources/animations/buildFinished.json'
import {BigButton} from './BigButton'

const {width, height} = Glob.get('dimensions')

/** Shown when the new app is ready, with a button to open it. */
export const AppIsReady = ({text, onJoin}: {text: string; onJoin: () => void}) => (
  <ScreenContainer navbar={false} footer={<Confetti origin={{x: width / 2, y: (2 / 3) * height}} />}>
    <Lottie source={animation} autoPlay loop={false} style={styles.picture} />
    <Text role="heading" style={styles.title}>
      Your app is ready 🎉
    </Text>
    <Text style={styles.text}>{text}</Text>
    <Text style={styles.text}>
      You can quit Vantilo at any time and your work will be saved. And you can always find your app from within "Join
      an App".
    </Text>
    <BigButton text="Join!" onPress={onJoin} />
  </ScreenContainer>
)

const styles = StyleSheet.create({
  picture: {height: 0.35 * height, marginTop: 40},
  title: {fontSize: 24, fontWeight: 'bold', color: Glob.get('primaryColor')},
  text: {marginTop: 10, fontSize: 16, color: asTextOnWhite('#888')},
})
