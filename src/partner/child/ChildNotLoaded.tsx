import {StyleSheet, View} from 'react-native'
import {NoResponseError, RefusedError, reasonOf} from '#/core/outcomes'
import {SchoolLoading} from '#/people/SchoolLoading'
import {buttonColor} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import type {Wait} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Text} from '#/ui/Text'

/** Replaces the child's screen while the record is loading, or if loading has failed. */
export function ChildNotLoaded({wait: {isLoading, failure, refetch}}: {wait: Wait}) {
  return (
    <ScreenFrame title="Child Details">
      {isLoading ? (
        <SchoolLoading text="Loading child details..." />
      ) : (
        <View role="alert" style={styles.middle}>
          <Text style={[styles.text, styles.failure]}>
            {failure && !(failure instanceof RefusedError)
              ? 'An error occurred while fetching child details'
              : 'Could not retrieve child details'}
          </Text>
          {failure instanceof NoResponseError ? <Text style={styles.text}>{reasonOf(failure)}</Text> : null}
          <Button text="Retry" color={buttonColor(palette.textPrimary)} onPress={refetch} />
        </View>
      )}
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({
  middle: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 30},
  text: {fontSize: 16, textAlign: 'center', color: palette.cardTextMuted},
  failure: {color: '#C53030'},
})
