import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {shadow} from '#/ui/Style'

/** The block that is being edited stands out from the others. */
export const EditorCard = ({isOpen, children}: {isOpen: boolean; children: ReactNode}) => (
  // The same elements, open or closed: new ones would take the focus from the field.
  <View style={isOpen ? styles.card : styles.closed}>{children}</View>
)

const styles = StyleSheet.create({
  closed: {width: '100%'},
  card: {
    width: '97%',
    alignSelf: 'center',
    marginVertical: 10,
    paddingVertical: 10,
    borderRadius: 10,
    backgroundColor: 'white',
    ...shadow(0.3, 20),
  },
})
