import {Pressable, StyleSheet, View} from 'react-native'
import type {Child} from '#/core/partnerRecords'
import {barHeight, barIconSize} from './barSizes'
import {ChildAvatar} from './ChildAvatar'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {useClosedByBack} from './useClosedByBack'

type Props = {
  visible?: boolean
  wfChildren?: Child[]
  onClose?: () => void
  onSelectChild?: (child: Child) => void
}

/** Lets a parent of several children choose one; hangs from the home bar. */
export const ChildDropdown = ({visible, ...props}: Props) =>
  visible && props.wfChildren && props.wfChildren.length > 1 ? <OpenDropdown {...props} /> : null

function OpenDropdown({wfChildren = [], onClose, onSelectChild}: Omit<Props, 'visible'>) {
  useClosedByBack(() => onClose?.())
  return (
    <>
      <Pressable style={styles.outside} accessibilityRole="button" accessibilityLabel="Dismiss" onPress={onClose} />
      <View style={styles.card}>
        {wfChildren.map(child => (
          <Touchable
            key={child.id}
            style={styles.row}
            onPress={() => {
              onClose?.()
              onSelectChild?.(child)
            }}
          >
            <ChildAvatar child={child} size={28} />
            <Text style={styles.name}>{[child.first_name, child.last_name].filter(Boolean).join(' ')}</Text>
          </Touchable>
        ))}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  outside: {position: 'absolute', zIndex: 20, inset: 0},
  card: {
    position: 'absolute',
    zIndex: 21,
    top: barHeight,
    right: barIconSize + 20,
    minWidth: 200,
    maxWidth: 280,
    padding: 12,
    gap: 2,
    borderRadius: 12,
    backgroundColor: 'white',
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)',
  },
  row: {flexDirection: 'row', alignItems: 'center', padding: 8, borderRadius: 8},
  name: {flexShrink: 1, marginLeft: 10, fontSize: 13, fontWeight: '500', color: '#333'},
})
