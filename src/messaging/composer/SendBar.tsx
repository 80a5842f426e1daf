import {StyleSheet, View} from 'react-native'
import {counted} from '#/core/text'
import {Glob} from '#/services/Glob'
import {SubmitBar} from '#/ui/SubmitBar'
import {Text} from '#/ui/Text'
import {LoadingRecipients} from './LoadingRecipients'
import type {Recipients} from './useRecipients'

type Props = {
  text: string
  isReady: boolean
  onPress: () => void
  recipients: Recipients
  /** Nothing where nobody is texted or called. */
  credits?: number
  /** The number of recipients may change until then. */
  isForLater: boolean
  /** The scheduled version that is being changed is there no more. */
  isGone: boolean
}

/** Sends a notification, and says what speaks against it and what it costs. */
export function SendBar({recipients: {wait, isKnown, count}, credits, isForLater, isGone, ...button}: Props) {
  const isOverBudget = credits !== undefined && count.byPhone > credits
  return (
    <SubmitBar {...button} icon="send">
      {isGone ? (
        <Text style={styles.warning}>
          The scheduled notification has gone out meanwhile, or somebody changed or deleted it. This would be another
          one.
        </Text>
      ) : null}
      <View style={styles.notes}>
        {isKnown ? null : <LoadingRecipients wait={wait} />}
        {isKnown && count.all < 1 ? (
          <Text style={styles.warning}>
            Based on the recipient limitations you set, zero members would receive this message.
          </Text>
        ) : null}
        {isKnown && credits !== undefined ? (
          <Text style={[styles.text, isOverBudget && [styles.warning, {fontWeight: 'bold'}]]}>
            This {isOverBudget ? 'would' : 'will'} use {isForLater ? 'about ' : ''}
            <Text style={{fontWeight: 'bold'}}>{counted(count.byPhone, 'phone credit')}</Text> (out of{' '}
            {credits.toLocaleString()})
          </Text>
        ) : null}
      </View>
    </SubmitBar>
  )
}

const styles = StyleSheet.create({
  // As high as the first of them, which goes: the button above stays where it is.
  notes: {minHeight: 36, justifyContent: 'center'},
  text: {textAlign: 'center', color: '#666'},
  warning: {textAlign: 'center', color: Glob.get('dangerRed')},
})
