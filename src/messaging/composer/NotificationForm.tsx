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
import {ExpandSectionButton} from './ExpandSectionButton'
import {LoadingRecipients} from './LoadingRecipients'
import {type GeneratedFields, MessageFields} from './MessageFields'
import {type Draft, type EditedNotification, mayAnnounce, textMessageOf} from './notification'
import {PhoneNote} from './PhoneNote'
import {PreviewPushNotification} from './PreviewPushNotification'
import {RecipientFields} from './RecipientFields'
import {RecipientSummary} from './RecipientSummary'
import {SendBar} from './SendBar'
import {senderPrivileges} from './senderPrivileges'
import {useIsPast} from './useIsPast'
import type {Recipients} from './useRecipients'

type Props = {
  title: string
  draft: Draft
  setDraft: (change: (draft: Draft) => Draft) => void
  recipients: Recipients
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
  const updateDraft = (fields: Partial<Draft>) => setDraft(previous => ({...previous, ...fields}))
  const updateNotification = (fields: Partial<EditedNotification>) =>
    setDraft(previous => ({...previous, notification: {...previous.notification, ...fields}}))
  const expand = (section: keyof Draft['open']) => updateDraft({open: {...open, [section]: true}})

  const {chatEnabled, scheduledNotificationsEnabled} = Rex.getConfig() ?? {}
  const {canManageUsers, canText, canCall} = senderPrivileges()
  const hasMethodList = open.methods || canText || canCall
  const hasPhoneMethod = methods.textMessage || methods.phoneCall
  const textMessage = textMessageOf(notification)
  const isPast = useIsPast(sendTime)
  const friendlyDate = useFriendlyDate()
  const [generating, setGenerating] = useState<GeneratedFields>({title: false, body: false})
  const isReady =
    Boolean(notification.title?.trim()) &&
    Object.values(methods).includes(true) &&
    !(hasPhoneMethod && recipients.count.byPhone > credits) &&
    recipients.count.all > 0 &&
    !isPast &&
    !generating.body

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
          credits={hasPhoneMethod ? credits : undefined}
          isScheduled={sendTime !== null}
          isGone={isGone}
        />
      }
    >
      <SectionHeading style={[styles.section, {marginTop: 10}]}>Message</SectionHeading>
      <MessageFields
        notification={notification}
        onChange={updateNotification}
        hasLink={open.link}
        onAddLink={() => expand('link')}
        generating={generating}
        setGenerating={setGenerating}
      />

      <SectionHeading style={styles.section}>Options</SectionHeading>
      <FieldHeading text="Recipients" style={styles.subheading} />
      <RecipientFields
        draft={draft}
        onChangeDraft={updateDraft}
        onChangeNotification={updateNotification}
        recipients={recipients}
      />

      {chatEnabled ? (
        <>
          <FieldHeading text="Replies" style={styles.subheading} />
          {open.replies ? (
            <>
              <Checkbox
                text="Allow recipients to reply in the app"
                checked={notification.chatEnabled}
                onChange={isOn => updateNotification({chatEnabled: isOn})}
              />
              <HelpText text="Replies create a one-on-one chat with you directly. This can be helpful if you're asking for feedback, or if someone might have a question about your notification." />
            </>
          ) : (
            <>
              <Text>No one will be allowed to reply to you</Text>
              <ExpandSectionButton
                text="Allow Replies"
                onPress={() => {
                  updateNotification({chatEnabled: true})
                  expand('replies')
                }}
              />
            </>
          )}
        </>
      ) : null}

      <FieldHeading text="Delivery method" style={styles.subheading} />
      <DeliveryMethods
        methods={methods}
        isOpen={hasMethodList}
        hasTextOption={canText || draft.scheduledPhoneMethods.textMessage}
        hasCallOption={canCall || draft.scheduledPhoneMethods.phoneCall}
        onChange={selected => updateNotification({deliveryMethod: selected})}
        onOpen={() => expand('methods')}
      />
      {isSchoolConnected && hasMethodList ? (
        <AnnouncementOption
          isChecked={draft.isAnnouncement}
          isAllowed={mayAnnounce(draft, recipients.effectiveLimits)}
          canManageUsers={canManageUsers}
          onChange={isAnnouncement => updateDraft({isAnnouncement})}
        />
      ) : null}
      {hasPhoneMethod && !recipients.isLoaded ? <LoadingRecipients wait={recipients.wait} /> : null}
      {hasPhoneMethod && recipients.isLoaded ? (
        <PhoneNote count={recipients.count.byPhone} credits={credits} isTooLong={textMessage.isTooLong} />
      ) : null}

      {scheduledNotificationsEnabled ? (
        <>
          <FieldHeading text="Delivery time" style={styles.subheading} />
          <DeliveryTime
            isOpen={open.time}
            time={sendTime}
            isPast={isPast}
            onChange={time => updateDraft({sendTime: time})}
            onOpen={() => expand('time')}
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
