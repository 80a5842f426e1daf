import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Child} from '#/core/partnerRecords'
import {Icon} from '#/ui/icons/Icon'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  person: Pick<Child, 'first_name' | 'last_name' | 'profile_photo'>
  /** Background color of the initials. */
  color?: string
  name: string
  /** Shown beside the name. */
  badge?: ReactNode
  /** Undefined if this account can't be billed yet. */
  isSelected?: boolean
  disabled?: boolean
  onPress: () => void
  /** Shown below the name. */
  children: ReactNode
}

/** An account that can be selected. */
export function AccountRow({person, color, name, badge, isSelected, disabled, onPress, children}: Props) {
  const canBeSelected = isSelected !== undefined
  return (
    <Touchable
      style={[styles.row, isSelected && styles.selected, !canBeSelected && styles.unavailable]}
      disabled={disabled}
      onPress={onPress}
      {...(canBeSelected && {accessibilityRole: 'checkbox', 'aria-checked': isSelected})}
    >
      <PersonAvatar person={person} size={44} color={color} style={[styles.picture, isSelected && styles.ring]} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text style={styles.name}>{name}</Text>
          {badge}
        </View>
        {children}
      </View>
      {canBeSelected ? (
        <Icon
          set="MaterialIcons"
          name={isSelected ? 'check-circle' : 'radio-button-unchecked'}
          size={26}
          color={isSelected ? palette.green : palette.gray}
        />
      ) : null}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginHorizontal: 16,
    marginBottom: 8,
    padding: 12,
    borderWidth: 1,
    borderColor: palette.border,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  selected: {borderColor: palette.green, backgroundColor: '#E6FFEE'},
  unavailable: {backgroundColor: palette.paleBackground},
  picture: {borderWidth: 2, borderColor: 'transparent'},
  ring: {borderColor: palette.green},
  words: {flex: 1, gap: 2},
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  name: {flexShrink: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
})
