import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

type Props = {
  icon: string
  color?: string
  label: string
  value?: string
  /** A field for editing, which replaces label and value. */
  children?: ReactNode
}

/** One detail of a child's record. Renders nothing if it has neither a value nor a field. */
export const Fact = ({icon, color = '#6c757d', label, value, children}: Props) =>
  children || value ? (
    <View style={styles.row}>
      <View style={styles.icon}>
        <Icon icon={icon} size={18} color={color} />
      </View>
      <View style={styles.words}>
        {children || (
          <>
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.value}>{value}</Text>
          </>
        )}
      </View>
    </View>
  ) : null

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 12},
  icon: {width: 24, alignItems: 'center', paddingTop: 2},
  words: {flex: 1, gap: 2},
  label: {fontSize: 13, color: palette.cardTextMuted},
  value: {fontSize: 16, color: palette.cardTitle},
})
