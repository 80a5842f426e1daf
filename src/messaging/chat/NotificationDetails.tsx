import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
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
import {NotificationContent} from './NotificationContent'
import {type ChatMessage, senderNameOf} from './thread'
import {type ChatParams, useChat} from './useChat'
import {useNotification} from './useNotification'

/**
 * Shows one of these:
 * - a message from the inbox, with the chat that replies to it;
 * - a chat with another member;
 * - a member's notes to themselves.
 */
export function NotificationDetails({route}: ScreenProps<'notificationDetails'>) {
  if (Rex.getLoginStatus()) return <Conversation params={route?.params ?? {}} />
  return (
    <ScreenContainer title="Message">
      <Text style={styles.signedOut}>You're not signed in.</Text>
      <Text style={styles.hint}>
        To use this feature, please go back and log into this app (the button in the top left corner).
      </Text>
    </ScreenContainer>
  )
}

function Conversation({params}: {params: ChatParams}) {
  const navigation = useNavigation()
  const {notification: entry, chatRecipient} = params
  const chat = useChat(params)
  const message = useNotification(entry, chat)
  const [isReplying, setIsReplying] = useState(!entry)
  const [isExpanded, setIsExpanded] = useState(false)

  const uid = Firebase.getUserID()
  const members = Object.keys(chat.record?.members ?? {})
  const recipientID = message.value?.sender ?? chatRecipient?.uid
  const memberIDs = members.length > 0 ? members : [recipientID]
  const isNoteToSelf = memberIDs.every(id => id === uid)
  const otherIDs = memberIDs.filter(id => id && id !== uid)
  /** The other person, in a chat of two people. */
  const otherID = otherIDs.length === 1 ? otherIDs[0] : undefined
  const otherMember = useManagedMember(members.length > 0 ? otherID : undefined)
  const hasLeft = useHasLeft(otherID)

  const invoiceID = entry?.stripeInvoiceID
  // After a tap on "Reply", the field stays while a chat loads that the member has started on another device.
  const canWrite = isReplying && (Boolean(entry) || chat.record !== undefined)
  const showsChat = chat.messages.length > 0 || chat.exists || canWrite
  const showsMessage = Boolean(message.value || invoiceID)
  const mayReply = Rex.getConfig()?.chatEnabled && message.value?.chatEnabled && recipientID

  const accent = darkAccent()
  const recipientName = fullName(chatRecipient ?? otherMember) || (entry && senderNameOf(entry)) || 'They'
  const isGroup = otherIDs.length > 1
  const names = useNames(
    useMemo(() => (isGroup ? chat.messages.flatMap(({sender}) => sender ?? []) : []), [isGroup, chat.messages]),
  )
  const nameOf = ({isOwn, sender = ''}: ChatMessage) =>
    isOwn ? 'You' : isGroup ? fullName(names[sender]) || 'Somebody' : recipientName
  const renderMessage = (chatMessage: ChatMessage) => (
    <Bubble
      message={chatMessage}
      senderName={nameOf(chatMessage)}
      accent={accent}
      onSendAgain={() => chat.sendAgain(chatMessage, recipientID)}
    />
  )

  const title = fullName(chatRecipient) || entry?.title || fullName(otherMember) || 'Message'
  return (
    <ScreenFrame
      title={title}
      RightButton={
        otherMember ? (
          <NavBarButton
            data={{icon: iconIDs['account-details-outline']}}
            label="View member"
            onPress={() => navigation.push('manageUser', {user: otherMember, isFromChat: true})}
          />
        ) : undefined
      }
      wait={showsChat || showsMessage ? [] : [chat, message]}
    >
      {showsMessage ? (
        <View style={{flex: showsChat && isExpanded ? 6 : 1}}>
          <NotificationContent
            message={message.value}
            invoiceID={invoiceID}
            isExpanded={showsChat && isExpanded}
            onReply={mayReply && !showsChat ? () => setIsReplying(true) : undefined}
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
          <LongList inverted rows={chat.messages} rowKey={keyOf} renderRow={renderMessage} isOwn={isOwn} />
          {hasLeft ? (
            <Text style={styles.hasLeft}>This person isn't in this app anymore and can't get messages.</Text>
          ) : chat.exists || recipientID ? (
            <Composer
              draftKey={chat.draftKey}
              placeholder={isNoteToSelf ? 'Note to self' : 'Message'}
              accent={accent}
              autoFocus={Boolean(entry) && isReplying}
              onSend={text => chat.send(text, recipientID)}
            />
          ) : null}
        </View>
      ) : null}
    </ScreenFrame>
  )
}

/** The record of another member, if the viewer may manage members. */
function useManagedMember(id?: string) {
  const uid = Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers') ? id : undefined
  return useRead(async () => (uid ? Database.fetchUserByID(uid) : null), [uid]).value
}

/** Whether the person has left the app or was removed. */
function useHasLeft(uid?: string) {
  const {value} = useLive(show => (uid ? Database.subscribeToIsMember(uid, show) : undefined), [uid])
  return value === false
}

const keyOf = ({key}: ChatMessage) => key
const isOwn = (message: ChatMessage) => message.isOwn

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
  hasLeft: {padding: 20, fontSize: 15, textAlign: 'center', color: palette.textMuted},
})
