import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Portal, Privileges} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {StatusMessage} from '#/ui/StatusMessage'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {type Draft, typeName} from './draft'
import {addedForEveryoneMessage, savedMessage} from './savedTexts'

type Props = {
  draft: Draft
  portal: Portal
  privileges?: Privileges | null
  onHomeChanged: () => void
}

/** Shown after a screen was saved. Admins can add it to everyone's home screen and announce it. */
export function ResultPage({draft, portal, privileges, onHomeChanged}: Props) {
  const [isAddedForEveryone, setIsAddedForEveryone] = useState(false)
  const [isAnnounced, setIsAnnounced] = useState(false)
  // Super admins are the platform's staff.
  const mayArrangeHomes = privileges?.EditAllPortals || privileges?.EditDefaultPortals || Database.userIsSuperAdmin()
  const isNew = !draft.navName
  const isRestricted = Boolean(portal.allowedAccountTypes || portal.restrictedToFeedSubscribers)
  // The announcement goes to all members. So it is only offered if all of them can see the screen, and if this user may
  // notify all. For users who may notify only some members, `PushNotifications` is an object.
  const canAnnounce = isNew && !isRestricted && privileges?.PushNotifications === true

  return (
    <ScreenContainer title={`${isNew ? 'Created' : 'Saved'} ${typeName(draft)} Screen`}>
      <View style={styles.messages}>
        <StatusMessage type="success" message={savedMessage(draft, portal)} />
        {isAddedForEveryone ? <StatusMessage type="success" message={addedForEveryoneMessage(draft, portal)} /> : null}
        {isAnnounced ? (
          <StatusMessage
            type="success"
            message="Over the next few minutes, your notification will be sent to all users."
          />
        ) : null}
      </View>
      {isAddedForEveryone || !mayArrangeHomes ? null : (
        <AddForEveryone
          portal={portal}
          onAdded={() => {
            setIsAddedForEveryone(true)
            onHomeChanged()
          }}
        />
      )}
      {canAnnounce && !isAnnounced ? <Announcement portal={portal} onSent={() => setIsAnnounced(true)} /> : null}
    </ScreenContainer>
  )
}

function AddForEveryone({portal, onAdded}: {portal: Portal; onAdded: () => void}) {
  const [isOpen, setIsOpen] = useState(false)
  const [isAdding, setIsAdding] = useState(false)
  const [position, setPosition] = useState<string | null>(null)
  const index = Number.parseInt(position ?? '', 10) - 1
  const isValidPosition = index >= 0

  const add = async (newIndex?: number) => {
    const {navName, txtName} = portal
    Analytics.logEvent('touch_editPortal_addPortalForEveryone', {key: navName, title: txtName, index: newIndex})
    setIsAdding(true)
    if (await save(Database.addPortalForAllUsers(navName, newIndex ?? null))) onAdded()
    else setIsAdding(false)
  }

  if (!isOpen) {
    return (
      <>
        <SectionHeading style={styles.heading}>
          Want to add it to <Text style={styles.italic}>everyone's</Text> home screen?
        </SectionHeading>
        <Button outline icon="plus" text="Add for Everyone" onPress={() => setIsOpen(true)} />
        <HelpText text="If you don't add for everyone, users can add it to their own home screens later if they want." />
      </>
    )
  }
  return (
    <>
      <SectionHeading style={styles.heading}>Where on everyone's home screen?</SectionHeading>
      <PositionChoice note="(recommended)">
        <Button
          icon="plus"
          text="Add as the last portal"
          textStyle={styles.place}
          outline={position !== null}
          disabled={isAdding}
          onPress={() => add()}
        />
      </PositionChoice>
      <PositionChoice note="(maximum visibility)">
        <Button
          outline
          icon="announcements"
          text="Add as the first portal"
          textStyle={styles.place}
          disabled={isAdding}
          onPress={() => add(0)}
        />
      </PositionChoice>
      <PositionChoice note="(advanced)">
        {position === null ? (
          <Button
            outline
            icon="customize"
            text="Add in a specific spot"
            textStyle={styles.place}
            onPress={() => setPosition('1')}
          />
        ) : (
          <>
            <InputBox
              header="Position"
              description="Specify an integer indicating at which position to add this portal."
              keyboardType="number-pad"
              value={position}
              onChangeText={setPosition}
            />
            <Button
              flat
              text={isValidPosition ? `Add as portal #${index + 1}` : 'Specify a position'}
              color={isValidPosition ? undefined : 'lightgray'}
              disabled={!isValidPosition || isAdding}
              onPress={() => add(index)}
            />
          </>
        )}
      </PositionChoice>
    </>
  )
}

const PositionChoice = ({note, children}: {note: string; children: ReactNode}) => (
  <View style={styles.choice}>
    {children}
    <Text style={styles.note}>{note}</Text>
  </View>
)

function Announcement({portal, onSent}: {portal: Portal; onSent: () => void}) {
  const {txtName: title} = portal
  const [isPreviewOpen, setIsPreviewOpen] = useState(false)
  const request = {
    title: 'New Screen!',
    body: `A new screen called "${title}" has been created in the app. Check it out!`,
    portalID: portal.navName,
  }
  const send = async () => {
    Analytics.logEvent('touch_editPortal_sendNotification', request)
    const errorMessage = "We couldn't send your notification. Please try again."
    // `undefined`: this notification replaces no scheduled one.
    if (!(await save(Database.sendPushNotification(request, undefined, `screen ${portal.navName}`), {errorMessage})))
      return
    // Marks this step of the tutorial for app creators as done.
    Database.addTask('sendPushNotification', 'done').catch(() => {})
    onSent()
  }

  return (
    <>
      <SectionHeading>Want to notify all your users about this new screen?</SectionHeading>
      {isPreviewOpen ? (
        <>
          <Text style={styles.label}>Notification Preview:</Text>
          <View style={styles.notification}>
            <Text style={[styles.notificationText, styles.bold]}>{request.title}</Text>
            <Text style={styles.notificationText}>{request.body}</Text>
          </View>
        </>
      ) : null}
      <Button
        outline
        icon={isPreviewOpen ? 'send' : 'eye'}
        text={isPreviewOpen ? 'Send Notification' : 'Preview Notification'}
        onPress={isPreviewOpen ? send : () => setIsPreviewOpen(true)}
      />
      <HelpText
        text={`This is only recommended if you think all your users would like to know immediately about "${title}".`}
      />
    </>
  )
}

const styles = StyleSheet.create({
  messages: {gap: 10, alignItems: 'center'},
  heading: {marginTop: 30},
  italic: {fontStyle: 'italic'},
  bold: {fontWeight: 'bold'},
  choice: {marginBottom: 10},
  place: {fontSize: 18},
  note: {color: palette.textMuted, textAlign: 'center'},
  label: {marginTop: 10, marginBottom: 5},
  notification: {padding: 12, borderRadius: 10, backgroundColor: '#f0f0f0'},
  notificationText: {fontSize: 16},
})
