import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {icons} from '#/core/icons'
import {fullName} from '#/core/names'
import type {ScreenProps} from '#/core/routes'
import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {LongList} from '#/ui/LongList'
import {NavBarButton} from '#/ui/NavBarButton'
import {palette} from '#/ui/palette'
import {useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {Bubble} from './Bubble'
import {Composer} from './Composer'
import {darkAccent} from './darkAccent'
import {MessagePart} from './MessagePart'
import {type ChatMessage, writerOf} from './thread'
import {type Opened, useChat} from './useChat'
import {useMessage} from './useMessage'

/**
 * One of these:
 * - a message from the inbox, with its chat;
 * - a chat with another member;
 * - notes to oneself.
 */
export function NotificationDetails({route}: ScreenProps<'notificationDetails'>) {
  if (Rex.getLoginStatus()) return <Message opened={route?.params ?? {}} />
  return (
    <ScreenContainer title="Message">
      <Text style={styles.signedOut}>You're not signed in.</Text>
      <Text style={styles.hint}>
        To use this feature, please go back and log into this app (the button in the top left corner).
      </Text>
    </ScreenContainer>
  )
}

function Message({opened}: {opened: Opened}) {
  const navigation = useNavigation()
  const {notification: entry, chatRecipient} = opened
  const chat = useChat(opened)
  const message = useMessage(entry, chat)
  const [isAnswering, setIsAnswering] = useState(!entry)
  const [isExpanded, setIsExpanded] = useState(false)

  const uid = Firebase.getUserID()
  const members = Object.keys(chat.record?.members ?? {})
  const partner = message.value?.sender ?? chatRecipient?.uid
  const people = members.length > 0 ? members : [partner]
  const isNote = people.every(person => person === uid)
  const others = people.filter(person => person && person !== uid)
  /** The other person in a chat of two. */
  const otherID = others.length === 1 ? others[0] : undefined
  const other = useManaged(members.length > 0 ? otherID : undefined)
  const isGone = useIsGone(otherID)

  const invoiceID = entry?.stripeInvoiceID
  const isKnown = chat.record !== undefined
  const showsChat = chat.lines.length > 0 || (isKnown && (isAnswering || chat.exists))
  const showsMessage = Boolean(message.value || invoiceID)
  const mayReply = Rex.getConfig()?.chatEnabled && message.value?.chatEnabled && partner

  const accent = darkAccent()
  const partnerName = fullName(chatRecipient ?? other) || (entry && writerOf(entry)) || 'They'
  const isGroup = others.length > 1
  const names = useNames(
    useMemo(() => (isGroup ? chat.lines.flatMap(({sender}) => sender ?? []) : []), [isGroup, chat.lines]),
  )
  const nameOf = ({isOwn, sender = ''}: ChatMessage) =>
    isOwn ? 'You' : isGroup ? fullName(names[sender]) || 'Somebody' : partnerName
  const renderLine = (line: ChatMessage) => (
    <Bubble line={line} speaker={nameOf(line)} accent={accent} onSendAgain={() => chat.sendAgain(line, partner)} />
  )

  const title = fullName(chatRecipient) || entry?.title || fullName(other) || 'Message'
  return (
    <ScreenFrame
      title={title}
      RightButton={
        other ? (
          <NavBarButton
            data={{icon: icons['account-details-outline']}}
            label="View member"
            onPress={() => navigation.push('manageUser', {user: other, isFromChat: true})}
          />
        ) : undefined
      }
      wait={showsChat || showsMessage ? [] : [chat, message]}
    >
      {showsMessage ? (
        <View style={{flex: showsChat && isExpanded ? 6 : 1}}>
          <MessagePart
            message={message.value}
            invoiceID={invoiceID}
            isExpanded={showsChat && isExpanded}
            onReply={mayReply && !showsChat ? () => setIsAnswering(true) : undefined}
          />
          {showsChat ? (
            <Touchable
              style={styles.handle}
              accessibilityLabel={isExpanded ? 'Show less' : 'Show more'}
              onPress={() => setIsExpanded(!isExpanded)}
            >
              <Icon
                set="Ionicons"
                name={isExpanded ? 'chevron-up' : 'chevron-down'}
                size={20}
                color={palette.textMuted}
              />
            </Touchable>
          ) : null}
        </View>
      ) : null}
      {showsChat ? (
        <View style={styles.chat}>
          <LongList inverted rows={chat.lines} rowKey={keyOf} renderRow={renderLine} isOwn={isOwn} />
          {isGone ? (
            <Text style={styles.gone}>This person isn't in this app anymore and can't get messages.</Text>
          ) : chat.exists || partner ? (
            <Composer
              place={chat.place}
              placeholder={isNote ? 'Note to self' : 'Message'}
              accent={accent}
              isAwaited={Boolean(entry) && isAnswering}
              onSend={text => chat.send(text, partner)}
            />
          ) : null}
        </View>
      ) : null}
    </ScreenFrame>
  )
}

/** The member's record, if the viewer manages members. */
function useManaged(id?: string) {
  const uid = Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers') ? id : undefined
  return useRead(async () => (uid ? Database.fetchUserByID(uid) : null), [uid]).value
}

/** Whether the person has left the app or was removed. */
function useIsGone(uid?: string) {
  const {value} = useLive(show => (uid ? Database.subscribeToCanBeWrittenTo(uid, show) : undefined), [uid])
  return value === false
}

const keyOf = ({key}: ChatMessage) => key
const isOwn = (line: ChatMessage) => line.isOwn

const styles = StyleSheet.create({
  signedOut: {marginTop: 40, fontSize: 20, fontWeight: 'bold', textAlign: 'center'},
  hint: {marginTop: 10, fontSize: 16, textAlign: 'center', color: palette.textMuted},
  handle: {
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: '#ddd',
  },
  chat: {flex: 4.5},
  gone: {padding: 20, fontSize: 15, textAlign: 'center', color: palette.textMuted},
})
