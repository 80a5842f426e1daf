import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'

export const Separator = () => <View style={styles.line} />

const styles = StyleSheet.create({
  line: {width: '90%', height: 1, alignSelf: 'center', marginVertical: 25, backgroundColor: Glob.get('light gray')},
})
