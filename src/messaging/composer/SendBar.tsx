import {StyleSheet, View} from 'react-native'
import {pluralize} from '#/core/text'
import {Glob} from '#/services/Glob'
import {palette} from '#/ui/palette'
import {SubmitBar} from '#/ui/SubmitBar'
import {Text} from '#/ui/Text'
import {LoadingRecipients} from './LoadingRecipients'
import type {Recipients} from './useRecipients'

type Props = {
  text: string
  isReady: boolean
  onPress: () => void
  recipients: Recipients
  /** How many phone credits the app has. Undefined if the notification isn't sent as text or call. */
  credits?: number
  /** The notification is sent later. Then the cost is an estimate, since the number of recipients may change. */
  isScheduled: boolean
  /** The scheduled notification that is being edited doesn't exist any more. */
  isGone: boolean
}

/** The button that sends or schedules a notification, with warnings and the number of phone credits that it uses. */
export function SendBar({recipients: {wait, isLoaded, count}, credits, isScheduled, isGone, ...button}: Props) {
  const isOverBudget = credits !== undefined && count.byPhone > credits
  return (
    <SubmitBar {...button} icon="send">
      {isGone ? (
        <Text role="alert" style={styles.warning}>
          The scheduled notification has gone out meanwhile, or somebody changed or deleted it. This will be a new
          notification.
        </Text>
      ) : null}
      <View style={styles.notes}>
        {isLoaded ? null : <LoadingRecipients wait={wait} />}
        {isLoaded && count.all < 1 ? (
          <Text role="alert" style={styles.warning}>
            Based on the recipient limitations you set, zero members would receive this message.
          </Text>
        ) : null}
        {isLoaded && credits !== undefined ? (
          <Text style={[styles.text, isOverBudget && [styles.warning, {fontWeight: 'bold'}]]}>
            This {isOverBudget ? 'would' : 'will'} use {isScheduled ? 'about ' : ''}
            <Text style={{fontWeight: 'bold'}}>{pluralize(count.byPhone, 'phone credit')}</Text> (out of{' '}
            {credits.toLocaleString()})
          </Text>
        ) : null}
      </View>
    </SubmitBar>
  )
}

const styles = StyleSheet.create({
  // Reserves space for a note, so that the button doesn't move when the note appears or disappears.
  notes: {minHeight: 36, justifyContent: 'center'},
  text: {textAlign: 'center', color: palette.textMuted},
  warning: {textAlign: 'center', color: Glob.get('dangerRed')},
})
