import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {longAge} from '#/core/childAge'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import {InputBox} from '#/ui/InputBox'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import type {Corrections} from './corrections'

type Props = {
  child: Child
  /** Only set while the record is being edited. */
  onChange?: (change: Corrections) => void
  style?: StyleProp<ViewStyle>
}

/** The child's photo, name and age. */
export const ChildHeader = ({child, onChange, style}: Props) => (
  <View style={[styles.header, style]}>
    <PersonAvatar person={child} size={80} />
    {onChange ? (
      <View style={styles.words}>
        <InputBox
          flexibleWidth
          placeholder="First Name"
          value={child.first_name}
          onChangeText={first_name => onChange({first_name})}
        />
        <InputBox
          flexibleWidth
          placeholder="Last Name"
          value={child.last_name}
          onChangeText={last_name => onChange({last_name})}
        />
      </View>
    ) : (
      <View style={styles.words}>
        <Text role="heading" aria-level={1} style={styles.name}>
          {wfFullName(child)}
        </Text>
        <Text style={styles.age}>{longAge(child.birth_date)}</Text>
      </View>
    )}
  </View>
)

const styles = StyleSheet.create({
  header: {flexDirection: 'row', alignItems: 'center', gap: 16},
  words: {flex: 1, gap: 4},
  name: {fontSize: 24, fontWeight: 'bold', color: palette.cardTitle},
  age: {fontSize: 16, color: palette.cardTextMuted},
})
