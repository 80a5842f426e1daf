import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Text} from '#/ui/Text'

/** Says what is on its way, below something that turns. */
export const Loading = ({text, children}: {text: string; children: ReactNode}) => (
  <View role="status" aria-busy style={styles.box}>
    {children}
    <Text style={styles.text}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  box: {alignItems: 'center', gap: 12, marginTop: 40},
  text: {fontSize: 16, color: '#5D6B7E'},
})
