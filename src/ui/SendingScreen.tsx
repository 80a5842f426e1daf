import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import sending from '#resources/animations/sending.json'
import {Button} from './Button'
import {Lottie} from './Lottie'
import {ScreenContainer} from './ScreenContainer'
import {Text} from './Text'

type Props = {
  /** Title in the bar. */
  title: string
  heading?: string
  text: ReactNode
  /** E-mail addresses or phone numbers. A long list has its own scroll area. */
  recipients?: string[]
  button: {text: string; onPress: () => void}
  /** Whether the server hasn't responded for some seconds. */
  isLate: boolean
}

/** Replaces a form while its message is being sent. */
export const SendingScreen = ({title, heading = 'Sending now!', text, recipients, button, isLate}: Props) => (
  <ScreenContainer title={title} style={styles.body}>
    <Lottie source={sending} autoPlay loop style={styles.picture} />
    <View role="status">
      <Text role="heading" style={styles.heading}>
        {isLate ? 'No answer yet' : heading}
      </Text>
      <Text style={styles.text}>
        {isLate ? "Your connection may be slow. We keep trying, and tell you if it doesn't work." : text}
      </Text>
    </View>
    {recipients ? (
      <ScrollView style={styles.recipients} nestedScrollEnabled>
        <Text style={styles.text}>{recipients.join(', ')}</Text>
      </ScrollView>
    ) : null}
    <Button text={button.text} style={styles.button} onPress={button.onPress} />
  </ScreenContainer>
)

const {height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  body: {alignItems: 'center'},
  picture: {maxWidth: '80%', height: 0.4 * height, aspectRatio: 900 / 760},
  heading: {fontSize: 26, fontWeight: 'bold', textAlign: 'center'},
  text: {marginTop: 12, fontSize: 16, textAlign: 'center'},
  recipients: {width: '100%', maxHeight: 0.2 * height, flexGrow: 0},
  button: {marginTop: 30},
})
