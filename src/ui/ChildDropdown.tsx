import {type ComponentRef, useRef} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import {useFocusTrap} from '#/device/focus'
import {barHeight, largeBarIconSize} from './barSizes'
import {PersonAvatar} from './PersonAvatar'
import {palette} from './palette'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {useClosedByBack} from './useClosedByBack'

type Props = {
  visible?: boolean
  wfChildren?: Child[]
  onClose?: () => void
  onSelectChild?: (child: Child) => void
}

/** A dropdown below the home bar, in which a parent of several children selects one. */
export const ChildDropdown = ({visible, ...props}: Props) =>
  visible && props.wfChildren && props.wfChildren.length > 1 ? <OpenDropdown {...props} /> : null

function OpenDropdown({wfChildren = [], onClose, onSelectChild}: Omit<Props, 'visible'>) {
  const card = useRef<ComponentRef<typeof View>>(null)
  useFocusTrap(card, true)
  useClosedByBack(() => onClose?.())
  return (
    <View accessibilityViewIsModal style={styles.screen}>
      <Pressable
        style={StyleSheet.absoluteFill}
        accessibilityRole="button"
        accessibilityLabel="Dismiss"
        onPress={onClose}
      />
      <View ref={card} tabIndex={-1} style={styles.card}>
        {wfChildren.map(child => (
          <Touchable
            key={child.id}
            style={styles.row}
            onPress={() => {
              onClose?.()
              onSelectChild?.(child)
            }}
          >
            <PersonAvatar person={child} size={28} />
            <Text style={styles.name}>{wfFullName(child)}</Text>
          </Touchable>
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {position: 'absolute', zIndex: 20, inset: 0},
  card: {
    position: 'absolute',
    top: barHeight,
    right: largeBarIconSize + 20,
    minWidth: 200,
    maxWidth: 280,
    padding: 12,
    gap: 2,
    borderRadius: 12,
    backgroundColor: 'white',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)',
  },
  row: {flexDirection: 'row', alignItems: 'center', padding: 8, borderRadius: 8},
  name: {flexShrink: 1, marginLeft: 10, fontSize: 13, fontWeight: '500', color: palette.textPrimary},
})
