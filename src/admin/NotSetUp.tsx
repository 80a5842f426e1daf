import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Text} from '#/ui/Text'

/**
 * Shown in older apps that lack the record that the screen edits. `missing` is the sentence that names what is missing.
 */
export const NotSetUp = ({missing}: {missing: string}) => (
  <View style={styles.notice}>
    <Text style={styles.face}>🤔</Text>
    <Text role="heading" aria-level={2} style={styles.title}>
      Hmmm...
    </Text>
    <Text style={styles.text}>
      {missing} Reach out to someone at Brevant Apps for help! You can find contact info in the "Help Me" superpower.
    </Text>
  </View>
)

const styles = StyleSheet.create({
  notice: {alignItems: 'center', marginTop: 60, paddingHorizontal: 20},
  face: {fontSize: 80, lineHeight: 100},
  title: {fontSize: 24, fontWeight: 'bold', marginVertical: 12},
  text: {fontSize: 16, lineHeight: 22, textAlign: 'center', color: Glob.get('gray')},
})
