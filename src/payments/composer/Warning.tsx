import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'

/** Why nobody can be billed yet. */
export const Warning = ({title, lines}: {title: string; lines: string[]}) => (
  <View role="alert" style={styles.box}>
    <Icon set="MaterialIcons" name="error-outline" size={24} color="#C53030" />
    <View style={styles.words}>
      <Text style={styles.title}>{title}</Text>
      {lines.map(line => (
        <Text key={line} style={[styles.text, line.startsWith('•') && styles.indented]}>
          {line}
        </Text>
      ))}
    </View>
  </View>
)

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: '#FEB2B2',
    borderRadius: 12,
    backgroundColor: '#FFF5F5',
  },
  words: {flex: 1, gap: 6},
  title: {fontSize: 15, fontWeight: 'bold', color: '#C53030'},
  text: {fontSize: 14, lineHeight: 20, color: '#9B2C2C'},
  indented: {marginLeft: 12},
})
