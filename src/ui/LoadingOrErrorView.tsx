import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {NonRetryableError, reasonOf} from '#/core/outcomes'
import {Button} from './Button'
import {useTextColor} from './background'
import {palette} from './palette'
import type {Wait} from './reading'
import {Text} from './Text'
import {useTimedOut} from './useTimedOut'

type Props = {
  wait: Wait
  /** For a part of a screen. */
  isInline?: boolean
}

/** Time until a text explains the spinner, in ms. */
const timeout = 8000

/** Shown while content loads, or if loading fails. */
export function LoadingOrErrorView({wait, isInline}: Props) {
  const color = useTextColor() === 'white' ? 'white' : palette.textBody
  const box = [styles.box, isInline && styles.part]
  const isLate = useTimedOut(!wait.failure && !isInline, timeout)
  if (!wait.failure)
    return (
      <View style={box}>
        <ActivityIndicator size={isInline ? 'small' : 'large'} color={color} accessibilityLabel="Loading" />
        {isLate ? (
          <Text role="status" style={[styles.text, {color}]}>
            This is taking longer than usual. We'll keep trying.
          </Text>
        ) : null}
      </View>
    )
  if (wait.failure instanceof NonRetryableError) {
    return (
      <View role="alert" style={box}>
        <Text style={[styles.text, {color}]}>{wait.failure.message}</Text>
      </View>
    )
  }
  return (
    <View role="alert" style={box}>
      <Text style={[styles.title, {color}]}>That didn't load</Text>
      <Text style={[styles.text, {color}]}>{reasonOf(wait.failure)}</Text>
      <Button text="Try again" small outline color={color} onPress={wait.refetch} />
    </View>
  )
}

const styles = StyleSheet.create({
  box: {marginTop: 80, alignItems: 'center', paddingHorizontal: 30},
  part: {marginTop: 0, paddingHorizontal: 0, paddingVertical: 10},
  title: {fontSize: 18, fontWeight: 'bold', textAlign: 'center'},
  text: {fontSize: 16, textAlign: 'center', marginTop: 8, marginBottom: 20},
})
