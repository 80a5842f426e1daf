import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Lottie} from '#/ui/Lottie'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import animation from '#resources/animations/inboxEmpty.json'

export const EmptyInbox = () => (
  <View style={styles.box}>
    <Lottie source={animation} autoPlay loop={false} style={styles.animation} />
    <Text style={styles.title}>You're all caught up!</Text>
    <Text style={styles.text}>You haven't received any messages yet.</Text>
  </View>
)

const styles = StyleSheet.create({
  box: {alignItems: 'center', paddingHorizontal: 30},
  animation: {width: '100%', height: 0.42 * Glob.get('dimensions').height},
  title: {marginTop: 10, fontSize: 22, fontWeight: 'bold', textAlign: 'center', color: palette.textPrimary},
  text: {marginTop: 6, fontSize: 16, textAlign: 'center', color: palette.textMuted},
})
