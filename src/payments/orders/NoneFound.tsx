import {StyleSheet} from 'react-native'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

/** There are orders, but none that somebody looks for. */
export const NoneFound = () => <Text style={styles.text}>No orders found</Text>

const styles = StyleSheet.create({text: {marginTop: 24, fontSize: 15, textAlign: 'center', color: palette.quiet}})
