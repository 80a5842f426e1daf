import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {Rex} from '#/services/Rex'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {HelpText} from '#/ui/HelpText'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {useFriendlyDate} from '#/ui/useToday'
import {build} from '#build/build'
import {PreviewTextMessage} from '../PreviewTextMessage'
import {AnnouncementOption} from './AnnouncementOption'
import {DeliveryMethods} from './DeliveryMethods'
import {DeliveryTime} from './DeliveryTime'
import {LoadingRecipients} from './LoadingRecipients'
import {type Drafting, MessageFields} from './MessageFields'
import {type Draft, mayAnnounce, type Notification, textMessageOf} from './notification'
import {PhoneNote} from './PhoneNote'
import {PreviewPushNotification} from './PreviewPushNotification'
import {RecipientSummary} from './RecipientSummary'
import {Recipients} from './Recipients'
import {SectionButton} from './SectionButton'
import {SendBar} from './SendBar'
import {senderPrivileges} from './senderPrivileges'
import {useIsPast} from './useIsPast'
import type {Recipients as Found} from './useRecipients'

type Props = {
  title: string
  draft: Draft
  setDraft: (change: (draft: Draft) => Draft) => void
  recipients: Found
  credits: number
  isSchoolConnected: boolean
  /** The scheduled notification that is being edited doesn't exist any more. */
  isGone: boolean
  onSend: () => void
}

/** Form for a notification, with a preview. */
export function NotificationForm({
  title,
  draft,
  setDraft,
  recipients,
  credits,
  isSchoolConnected,
  isGone,
  onSend,
}: Props) {
  const {notification, open, sendTime} = draft
  const {deliveryMethod: methods} = notification
  const change = (fields: Partial<Draft>) => setDraft(now => ({...now, ...fields}))
  const write = (fields: Partial<Notification>) =>
    setDraft(now => ({...now, notification: {...now.notification, ...fields}}))
  const unfold = (section: keyof Draft['open']) => change({open: {...open, [section]: true}})

  const {chatEnabled, scheduledNotificationsEnabled} = Rex.getConfig() ?? {}
  const {managesUsers, texts, calls} = senderPrivileges()
  const showsMethods = open.methods || texts || calls
  const usesPhones = methods.textMessage || methods.phoneCall
  const textMessage = textMessageOf(notification)
  const isPast = useIsPast(sendTime)
  const friendlyDate = useFriendlyDate()
  const [isDrafting, setIsDrafting] = useState<Drafting>({title: false, body: false})
  const isReady =
    Boolean(notification.title?.trim()) &&
    Object.values(methods).includes(true) &&
    !(usesPhones && recipients.count.byPhone > credits) &&
    recipients.count.all > 0 &&
    !isPast &&
    !isDrafting.body

  return (
    <ScreenContainer
      title={title}
      help={help}
      footer={
        <SendBar
          text={sendTime ? `Send ${friendlyDate(sendTime, {isLong: false}).replace('Today', 'Later Today')}` : 'Send'}
          isReady={isReady}
          onPress={onSend}
          recipients={recipients}
          credits={usesPhones ? credits : undefined}
          isForLater={sendTime !== null}
          isGone={isGone}
        />
      }
    >
      <SectionHeading style={[styles.section, {marginTop: 10}]}>Message</SectionHeading>
      <MessageFields
        notification={notification}
        write={write}
        showsLink={open.link}
        addLink={() => unfold('link')}
        isDrafting={isDrafting}
        setIsDrafting={setIsDrafting}
      />

      <SectionHeading style={styles.section}>Options</SectionHeading>
      <FieldHeading text="Recipients" style={styles.subheading} />
      <Recipients draft={draft} change={change} write={write} recipients={recipients} />

      {chatEnabled ? (
        <>
          <FieldHeading text="Replies" style={styles.subheading} />
          {open.replies ? (
            <>
              <Checkbox
                text="Allow recipients to reply in the app"
                checked={notification.chatEnabled}
                onChange={isOn => write({chatEnabled: isOn})}
              />
              <HelpText text="Replies create a one-on-one chat with you directly. This can be helpful if you're asking for feedback, or if someone might have a question about your notification." />
            </>
          ) : (
            <>
              <Text>No one will be allowed to reply to you</Text>
              <SectionButton
                text="Allow Replies"
                onPress={() => {
                  write({chatEnabled: true})
                  unfold('replies')
                }}
              />
            </>
          )}
        </>
      ) : null}

      <FieldHeading text="Delivery method" style={styles.subheading} />
      <DeliveryMethods
        methods={methods}
        isOpen={showsMethods}
        offersTexts={texts || draft.hadPhones.textMessage}
        offersCalls={calls || draft.hadPhones.phoneCall}
        onChange={chosen => write({deliveryMethod: chosen})}
        onOpen={() => unfold('methods')}
      />
      {isSchoolConnected && showsMethods ? (
        <AnnouncementOption
          isChecked={draft.isAnnouncement}
          isAllowed={mayAnnounce(draft, recipients.limits)}
          managesUsers={managesUsers}
          onChange={isAnnouncement => change({isAnnouncement})}
        />
      ) : null}
      {usesPhones && !recipients.isKnown ? <LoadingRecipients wait={recipients.wait} /> : null}
      {usesPhones && recipients.isKnown ? (
        <PhoneNote count={recipients.count.byPhone} credits={credits} isTooLong={textMessage.isTooLong} />
      ) : null}

      {scheduledNotificationsEnabled ? (
        <>
          <FieldHeading text="Delivery time" style={styles.subheading} />
          <DeliveryTime
            isOpen={open.time}
            time={sendTime}
            isPast={isPast}
            onChange={time => change({sendTime: time})}
            onOpen={() => unfold('time')}
          />
        </>
      ) : null}

      <SectionHeading style={styles.section}>Preview</SectionHeading>
      <RecipientSummary recipients={recipients} />
      {methods.pushNotification ? (
        <>
          <FieldHeading text="Push Notification" style={styles.subheading} />
          <PreviewPushNotification title={notification.title} body={notification.body} />
        </>
      ) : null}
      {methods.textMessage ? (
        <>
          <FieldHeading text="Text Message" style={styles.subheading} />
          <PreviewTextMessage message={textMessage.message} isTruncated={textMessage.isTooLong} />
        </>
      ) : null}
    </ScreenContainer>
  )
}

const help = {
  title: 'Sending Notifications',
  message:
    'Use this to instantly send a message to your users. You can also target notifications to specific groups or account types.',
  url: build.helpVideos.sendingNotifications,
}

const styles = StyleSheet.create({
  section: {fontSize: 22},
  subheading: {marginTop: 20, marginBottom: 4},
})
