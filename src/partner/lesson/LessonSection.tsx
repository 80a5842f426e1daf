import {StyleSheet, View} from 'react-native'
import {Rex} from '#/services/Rex'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'

type Props = {title: string; items: string[]}

export const LessonSection = ({title, items}: Props) => (
  <View style={styles.section}>
    <Text role="heading" aria-level={2} style={styles.title}>
      {title}
    </Text>
    {items.length === 0 ? <Text style={styles.nothing}>No information available</Text> : null}
    {items.map((item, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: nothing else tells them apart.
      <View key={index} style={styles.item}>
        <View style={[styles.bullet, {backgroundColor: asTextOnWhite(Rex.getConfig()?.colors?.button)}]} />
        <Text style={styles.text}>{item}</Text>
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  section: {gap: 10, marginTop: 16},
  title: {
    paddingBottom: 6,
    borderBottomWidth: 1,
    borderBottomColor: '#eee',
    fontSize: 18,
    fontWeight: 'bold',
    color: palette.textPrimary,
  },
  nothing: {fontSize: 16, fontStyle: 'italic', color: palette.textMuted},
  item: {flexDirection: 'row', gap: 10},
  bullet: {width: 6, height: 6, marginTop: 9, borderRadius: 3},
  text: {flex: 1, fontSize: 16, lineHeight: 24, color: palette.textPrimary},
})
