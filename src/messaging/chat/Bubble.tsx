import dayjs from 'dayjs'
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {LinkedText, linksIn} from '#/ui/LinkedText'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {useTimedOut} from '#/ui/useTimedOut'
import {LinkPreview} from './LinkPreview'
import type {ChatMessage} from './thread'

type Props = {
  message: ChatMessage
  /** Read out by screen readers. On the screen, the bubble's side only tells whether the viewer sent the message. */
  senderName: string
  accent: string
  onSendAgain: () => void
}

/** A chat message. A tap shows its exact time. */
export function Bubble({message, senderName, accent, onSendAgain}: Props) {
  const navigation = useNavigation()
  const {text, time, isOwn, isLastOfGroup, heading, isPending, failedMessage} = message
  const [showsTime, setShowsTime] = useState(false)
  const isLate = useTimedOut(isPending, sendTimeout, Number(time))
  const color = isOwn ? 'white' : palette.textPrimary
  const pageURL = linksIn(text).find(link => link.page?.startsWith('https://'))?.page
  return (
    <View style={[styles.row, isLastOfGroup && styles.lastOfGroup]}>
      {heading ? <Text style={styles.heading}>{heading}</Text> : null}
      <View style={[styles.message, isOwn && styles.own]}>
        {showsTime ? <Text style={styles.note}>Sent at {dayjs(time).format('h:mm:ss A')}</Text> : null}
        <View
          style={[
            styles.bubble,
            {backgroundColor: isOwn ? accent : '#f5f5f7'},
            isLate && styles.late,
            isLastOfGroup && (isOwn ? {borderBottomRightRadius: 0} : {borderBottomLeftRadius: 0}),
          ]}
        >
          <Text style={styles.senderName}>{`${senderName}: `}</Text>
          <LinkedText
            text={text}
            style={[styles.text, {color}]}
            linkStyle={{color}}
            onPress={() => setShowsTime(!showsTime)}
          />
          {pageURL ? (
            <LinkPreview url={pageURL} onPress={() => navigation.push('webNav', {title: pageURL, url: pageURL})} />
          ) : null}
        </View>
        {isLate ? (
          <View style={styles.waiting}>
            <Icon set="Feather" name="clock" size={13} color={palette.textMuted} />
            <Text style={styles.waitingText}>Waiting for the internet</Text>
          </View>
        ) : null}
        {failedMessage ? (
          <Touchable style={styles.failure} onPress={onSendAgain}>
            <Text style={styles.failureText}>Not sent. Try again</Text>
          </Touchable>
        ) : null}
      </View>
    </View>
  )
}

/** How long sending may take before the message is marked as waiting, in milliseconds. */
const sendTimeout = 4000

const styles = StyleSheet.create({
  row: {paddingHorizontal: 16, paddingVertical: 1.5},
  lastOfGroup: {paddingBottom: 10},
  heading: {marginVertical: 12, fontSize: 12, textAlign: 'center', color: palette.textMuted},
  message: {maxWidth: '80%', alignSelf: 'flex-start', alignItems: 'flex-start'},
  own: {alignSelf: 'flex-end', alignItems: 'flex-end'},
  note: {marginTop: 4, marginBottom: 2, marginHorizontal: 12, fontSize: 12, color: palette.textMuted},
  // Makes long URLs wrap instead of leaving the screen.
  bubble: {maxWidth: '100%', borderRadius: 20},
  senderName: {position: 'absolute', width: 1, height: 1, overflow: 'hidden', color: 'transparent'},
  late: {opacity: 0.6},
  waiting: {flexDirection: 'row', alignItems: 'center', gap: 4, marginTop: 4, marginHorizontal: 4},
  waitingText: {fontSize: 13, color: palette.textMuted},
  text: {paddingHorizontal: 16, paddingVertical: 10, fontSize: 16, lineHeight: 22},
  failure: {paddingVertical: 8, paddingHorizontal: 4},
  failureText: {fontSize: 13, color: Glob.get('dangerRed')},
})
