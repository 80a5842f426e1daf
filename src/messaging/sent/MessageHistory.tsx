import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {LongList} from '#/ui/LongList'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import type {AudienceNames} from '../useAudienceNames'
import {Message} from './Message'
import {type ListedMessage, listMessages, type SentMessages} from './messages'

type Props = {
  /** Content above the list, which scrolls with it. */
  top: ReactNode
  /** Undefined while it is loading. */
  history?: SentMessages
  /** Highlights the newest message. True for half a second after each change of the history. */
  latestMessageJustUpdated?: boolean
  /** True for notifications, false for texts and calls to phone numbers that an admin has entered. */
  isNotifications?: boolean
  names?: AudienceNames
}

/** All sent messages, newest first. The list fills the rest of its screen. */
export function MessageHistory({top, history, latestMessageJustUpdated, ...shared}: Props) {
  const rows = listMessages(history ?? {})
  const newest = rows[0]?.key
  return (
    <LongList
      style={styles.list}
      top={
        <>
          {top}
          {history ? (
            <SectionHeading style={styles.heading}>
              {shared.isNotifications ? 'Notification History' : 'Message History'}
            </SectionHeading>
          ) : null}
          {history ? <View style={styles.line} /> : null}
        </>
      }
      rows={rows}
      rowKey={keyOf}
      renderRow={(msg: ListedMessage) => (
        <Message {...shared} msg={msg} justUpdated={latestMessageJustUpdated && msg.key === newest} />
      )}
      emptyView={history ? <Text style={styles.none}>{'No messages sent yet.\nTry sending one!'}</Text> : undefined}
    />
  )
}

const keyOf = ({key}: ListedMessage) => key

const styles = StyleSheet.create({
  list: {width: Glob.get('dimensions').width, alignSelf: 'center', paddingHorizontal: 16},
  heading: {marginTop: 24},
  line: {height: 1, backgroundColor: Glob.get('very light gray')},
  none: {marginTop: 24, fontSize: 16, textAlign: 'center', color: Glob.get('gray')},
})
