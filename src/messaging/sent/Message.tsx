import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {pluralize} from '#/core/text'
import {Glob} from '#/services/Glob'
import {type AlertContent, useDialog} from '#/ui/AlertModal'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {AudienceCriteria} from '../AudienceCriteria'
import type {AudienceNames} from '../useAudienceNames'
import {type ListedMessage, personOrPeople, timeText} from './messages'

const channels = [
  {flag: 'sentPushNotification', icon: iconIDs['cellphone-check'], name: 'Push notification'},
  {flag: 'sentEmail', icon: 'email', name: 'Email'},
  {flag: 'sentTextMessage', icon: iconIDs['message-processing-outline'], name: 'Text message'},
  {flag: 'sentPhoneCall', icon: iconIDs['phone-outgoing'], name: 'Phone call'},
] as const

type Props = {
  msg: ListedMessage
  /**
   * True for a notification, false for a text or call to phone numbers that an admin has entered. Only notifications
   * have an audience to show.
   */
  isNotifications?: boolean
  /** Highlights the number of recipients. */
  justUpdated?: boolean
  names?: AudienceNames
}

/** A sent message with its time, delivery methods, number of recipients and text. */
export function Message({msg, isNotifications, justUpdated, names = {}}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {title, url, timestamp, message, numberUsersSentTo, phoneNumbers} = msg
  const count = (isNotifications ? numberUsersSentTo : phoneNumbers?.length) ?? 0
  const showRecipients = isNotifications ? () => showDialog(recipientsDialog(msg, count, names)) : undefined
  const Count = showRecipients ? Touchable : View
  const color = justUpdated ? '#54d66f' : '#646464'

  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <View style={styles.facts}>
          <Text style={{fontWeight: 'bold'}}>{timeText(timestamp)}</Text>
          {url ? (
            <Touchable
              hitSlop={8}
              accessibilityLabel="Open link"
              onPress={() => navigation.push('webNav', {title: title || 'Link', url})}
            >
              <Icon icon="link" size={18} color="black" />
            </Touchable>
          ) : null}
          {channels.map(({flag, icon, name}) =>
            msg[flag] ? (
              <View key={flag} role="img" accessibilityLabel={name}>
                <Icon icon={icon} size={18} color="black" />
              </View>
            ) : null,
          )}
        </View>
        <Count style={styles.count} hitSlop={13} onPress={showRecipients}>
          <Text style={{color}}>
            Sent to <Text style={{fontWeight: 'bold'}}>{count.toLocaleString()}</Text> {personOrPeople(count)}
          </Text>
          {showRecipients ? <Icon icon={iconIDs['information-outline']} size={14} color={color} /> : null}
        </Count>
      </View>
      <Text style={styles.message}>{message}</Text>
      {msg.lackedPhoneCredits ? (
        <Text style={styles.warning}>Not sent as text or call: there weren't enough phone credits.</Text>
      ) : null}
    </View>
  )
}

/** Content of the dialog that lists the recipients of a notification. */
function recipientsDialog({audience}: ListedMessage, count: number, names: AudienceNames): AlertContent {
  const {groups, accountTypes, users, invitationStatus} = audience ?? {}
  const keysOf = (ids = {}) => Object.keys(ids)
  const ids = {groups: keysOf(groups), accountTypes: keysOf(accountTypes), users: keysOf(users), invitationStatus}
  return {
    title: `Sent to ${count.toLocaleString()} ${personOrPeople(count)}`,
    message: (
      <AudienceCriteria
        intro={`This notification was sent to the ${pluralize(count, 'member')}${audience ? ' who met all of these criteria:' : '.'}`}
        ids={ids}
        names={names}
      />
    ),
  }
}

const styles = StyleSheet.create({
  row: {paddingVertical: 12, borderBottomWidth: 1, borderColor: '#eee'},
  line: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12, rowGap: 4},
  facts: {flexDirection: 'row', alignItems: 'center', gap: 6},
  count: {flexDirection: 'row', alignItems: 'center', gap: 4},
  message: {marginTop: 4, fontStyle: 'italic', color: '#646464'},
  warning: {marginTop: 4, color: Glob.get('dangerRed')},
})
