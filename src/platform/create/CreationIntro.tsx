/*
 * Shows the opening screen of app creation: an animation, a heading, a description and a button
 * that hands control back through `onStart`. The texts come from the current meta app if it has
 * them, otherwise from the defaults here.
 */
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Lottie} from '#/ui/Lottie'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import animation from '#resources/animations/createApp.json'
import {BigButton} from './BigButton'

type Props = {onStart: () => void}

/** Introduces the creation of an app. Editions can have their own texts. */
export function CreationIntro({onStart}: Props) {
  // The fallback to an empty object keeps the destructuring from failing when there is no meta app
  // or it has no `appCreation`. Each text then falls back on its own, and an empty string counts
  // as missing too.
  const {explanationHeader, explanationDescription} = Rex.getMetaApp()?.appCreation ?? {}
  return (
    <ScreenContainer backgroundColor="white" buttonColor={Glob.get('vantiloColor')} style={styles.body}>
      <Lottie source={animation} autoPlay loop style={styles.picture} />
      <View style={styles.text}>
        <Text role="heading" style={styles.header}>
          {explanationHeader || 'Make a mobile app'}
        </Text>
        {explanationDescription ? (
          <Text style={styles.description}>{explanationDescription}</Text>
        ) : (
          <Text style={[styles.description, {textAlign: 'center'}]}>
            for your business, organization, or community
            <Text style={{fontWeight: 'bold'}}> in 15 minutes, with no code, right from your phone. </Text>
            Seriously.
          </Text>
        )}
        <BigButton text="Get started" onPress={onStart} />
      </View>
    </ScreenContainer>
  )
}

/**
 * Read once at load. With a height of 800, the picture gets 0.42 * 800 = 336.
 */
const {height} = Glob.get('dimensions')
const primaryColor = Glob.get('primaryColor')

const styles = StyleSheet.create({
  body: {paddingTop: 0, alignItems: 'center'},
  picture: {width: '100%', height: 0.42 * height},
  text: {width: Glob.deviceHasTabletDimensions() ? '50%' : '100%'},
  header: {fontSize: 32, fontWeight: 'bold', textAlign: 'center', color: primaryColor},
  description: {marginTop: 10, marginBottom: 20, fontSize: 16, color: primaryColor},
})
