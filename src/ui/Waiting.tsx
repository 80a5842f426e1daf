import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {Button} from './Button'
import {useInk} from './ground'
import type {Wait} from './reading'
import {Text} from './Text'

/** Stands in for what is still coming, or didn't come. */
export function Waiting({wait}: {wait: Wait}) {
  const color = useInk() === 'white' ? 'white' : '#444'
  if (!wait.failure)
    return <ActivityIndicator size="large" color={color} accessibilityLabel="Loading" style={styles.box} />
  return (
    <View role="alert" style={styles.box}>
      <Text style={[styles.title, {color}]}>That didn't load</Text>
      <Text style={[styles.text, {color}]}>Something went wrong while reaching this app.</Text>
      <Button text="Try again" small outline color={color} onPress={() => void wait.again()} />
    </View>
  )
}

const styles = StyleSheet.create({
  box: {marginTop: 80, alignItems: 'center', paddingHorizontal: 30},
  title: {fontSize: 18, fontWeight: 'bold', textAlign: 'center'},
  text: {fontSize: 16, textAlign: 'center', marginTop: 8, marginBottom: 20},
})
