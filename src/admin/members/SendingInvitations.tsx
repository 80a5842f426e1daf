import {StyleSheet, View} from 'react-native'
import type {Navigation} from '#/core/routes'
import {Button} from '#/ui/Button'
import {Lottie} from '#/ui/Lottie'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import sending from '#resources/animations/sending.json'

type Props = {navigation: Navigation; emails: string[]}

export const SendingInvitations = ({navigation, emails}: Props) => (
  <ScreenContainer navigation={navigation} title="Sending Invitations" style={styles.body}>
    <View style={styles.picture}>
      <Lottie source={sending} autoPlay loop />
    </View>
    <Text role="heading" style={styles.title}>
      Sending now!
    </Text>
    <Text style={styles.text}>
      {emails.length === 1
        ? 'Over the next few seconds, your invitation will be sent to this email:'
        : `Over the next few seconds, your invitations will be sent to these ${emails.length} emails:`}
    </Text>
    <Text style={styles.text}>{emails.join(', ')}</Text>
    <Button text="Done" style={{marginTop: 30}} onPress={() => navigation.goBack()} />
  </ScreenContainer>
)

const styles = StyleSheet.create({
  body: {alignItems: 'center'},
  picture: {width: '80%', maxWidth: 400, aspectRatio: 900 / 760},
  title: {fontSize: 26, fontWeight: 'bold'},
  text: {marginTop: 12, fontSize: 16, textAlign: 'center'},
})
