import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {SafeAreaProvider, SafeAreaView} from 'react-native-safe-area-context'
import {Icon} from './icons/Icon'
import {Modal} from './Modal'
import {palette} from './palette'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  title: string
  /** The currently selected value, as a text. */
  selectedText?: string | null
  /** Undefined while nothing can be saved. */
  onSave?: () => void
  onClose: () => void
  /** The button that switches between picking and typing the value. */
  textEntry: {
    isActive: boolean
    onToggle: (isActive: boolean) => void
    typeLabel: string
    pickLabel: string
    pickIcon: string
  }
  children: ReactNode
}

/** The sheet in which a date or a time is picked. */
export const PickerSheet = ({title, selectedText, onSave, onClose, textEntry, children}: Props) => (
  <Modal animationType="slide" presentationStyle="pageSheet" label={title} onRequestClose={onClose}>
    <SafeAreaProvider>
      <SafeAreaView style={styles.sheet}>
        <View style={styles.bar}>
          <Touchable accessibilityLabel="Close" style={styles.button} onPress={onClose}>
            <Icon set="Ionicons" name="close" size={24} color={palette.textBody} />
          </Touchable>
          <Touchable disabled={!onSave} style={[styles.button, !onSave && {opacity: 0.3}]} onPress={onSave}>
            <Text style={styles.save}>Save</Text>
          </Touchable>
        </View>

        <View style={styles.heading}>
          <View style={{flex: 1}}>
            <Text style={styles.title}>{title}</Text>
            {selectedText ? <Text style={styles.selectedText}>{selectedText}</Text> : null}
          </View>
          <Touchable
            accessibilityLabel={textEntry.isActive ? textEntry.pickLabel : textEntry.typeLabel}
            style={styles.button}
            onPress={() => textEntry.onToggle(!textEntry.isActive)}
          >
            <Icon
              set="MaterialCommunityIcons"
              name={textEntry.isActive ? textEntry.pickIcon : 'pencil-outline'}
              size={24}
              color={palette.textBody}
            />
          </Touchable>
        </View>
        {children}
      </SafeAreaView>
    </SafeAreaProvider>
  </Modal>
)

const styles = StyleSheet.create({
  sheet: {flex: 1, backgroundColor: 'white'},
  bar: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', padding: 8},
  button: {padding: 10},
  save: {fontSize: 16, fontWeight: '600', color: palette.textBody},
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 20,
    paddingRight: 8,
    paddingBottom: 16,
    borderBottomWidth: 1,
    borderBottomColor: '#EEEEEE',
  },
  title: {fontSize: 14, color: '#5D5D5C'},
  selectedText: {marginTop: 4, fontSize: 28, color: palette.textPrimary},
})
