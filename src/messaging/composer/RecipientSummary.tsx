import {pluralize} from '#/core/text'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'
import {LoadingRecipients} from './LoadingRecipients'
import type {Recipients} from './useRecipients'

/** How many people will receive a notification, and who they are. */
export function RecipientSummary({recipients: {wait, isLoaded, count, sentence}}: {recipients: Recipients}) {
  if (!isLoaded) return <LoadingRecipients wait={wait} />
  const onlyInvited = count.all > 0 && count.invited === count.all
  const includesInvited = count.invited > 0 && !onlyInvited
  return (
    <HelpText
      noteStyle
      text={
        <Text>
          This message will send to{' '}
          <Text style={{fontWeight: 'bold'}}>{pluralize(count.all, onlyInvited ? 'invited member' : 'member')}</Text>
          {includesInvited ? ` (including ${pluralize(count.invited, 'invited member')})` : ''}, i.e. to {sentence}.
          {'\n\n'}
          Note that users' notification preferences may vary.
        </Text>
      }
    />
  )
}
