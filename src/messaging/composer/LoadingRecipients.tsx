import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import type {Wait} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'

/** Shown in place of the number of recipients while they load, or if that has failed. */
export const LoadingRecipients = ({wait}: {wait: Wait}) =>
  wait.failure ? (
    <View role="alert" style={styles.row}>
      <Text style={styles.text}>The recipients didn't load.</Text>
      <TouchableLink type="button" text="Try again" onPress={() => void wait.refetch()} />
    </View>
  ) : (
    <View role="status" style={styles.row}>
      <ActivityIndicator aria-hidden size="small" color="gray" />
      <Text style={styles.text}>Loading recipients...</Text>
    </View>
  )

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 8, marginVertical: 8},
  text: {color: Glob.get('gray')},
})
