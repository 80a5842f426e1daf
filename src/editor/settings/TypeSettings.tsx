import {StyleSheet, View} from 'react-native'
import {googleIDIn} from '#/core/google'
import {Analytics} from '#/services/Analytics'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {CustomDocumentPicker} from '#/ui/CustomDocumentPicker'
import {InputBox} from '#/ui/InputBox'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {useNavigation} from '#/ui/useNavigation'
import {withBold} from '#/ui/withBold'
import {build} from '#build/build'
import type {Content} from '../draft'
import type {SettingsProps} from '../settingsProps'
import {EditorsSavedMessage} from './EditorsSavedMessage'

type Props = SettingsProps & {
  /** Confirms that the list of members who may edit this screen is saved. */
  showsEditorsSaved: boolean
}

/** The settings that depend on the type of the screen. */
export function TypeSettings(props: Props) {
  switch (props.draft.metadata.portalType) {
    case 'webNav':
      return <PageSettings {...props} />
    case 'pdfDocument':
      return <DocumentSettings {...props} />
    case 'events':
      return <CalendarSettings {...props} />
    case 'activityFeed':
      return <FeedSettings {...props} />
    case 'dynamic':
      return <BackgroundColor {...props} />
  }
}

const PageSettings = ({draft, onChange}: SettingsProps) => (
  <InputBox
    openStyle
    flexibleWidth
    header="Link"
    keyboardType="url"
    value={draft.content.url}
    onChangeText={url => onChange({content: {url}})}
    browseForLinkOptions={{show: true, onPickURL: url => onChange({content: {url}})}}
  />
)

const DocumentSettings = ({draft, onChange}: SettingsProps) => (
  <>
    <SectionHeading style={styles.heading}>Document</SectionHeading>
    <Text>{draft.pendingUploads?.document?.name || draft.content.documentName || 'Upload a PDF to be displayed.'}</Text>
    <CustomDocumentPicker
      isNew={!draft.content.url}
      file={draft.pendingUploads?.document?.file}
      onUploadStart={document => onChange({pendingUploads: {document}})}
      onUpload={(url, documentName) => {
        Analytics.logEvent('action_editPortal_uploadedPDF', {url, documentName})
        onChange({content: {url, documentName}, pendingUploads: {document: null}}, {restartsPreview: true})
      }}
    />
  </>
)

const CalendarSettings = ({draft, onChange}: SettingsProps) => (
  <>
    <InputBox
      openStyle
      flexibleWidth
      header="Google Calendar ID"
      autoCapitalize="none"
      value={draft.content.googleCalendarID}
      onChangeText={text => {
        const googleCalendarID = googleIDIn(text)
        // The advanced settings contain a list of calendars. If it has a single entry, that entry is this calendar, and
        // changes, too.
        const isOnly = draft.content.googleCalendarIDs?.length === 1
        const content = {googleCalendarID, ...(isOnly && {googleCalendarIDs: [googleCalendarID]})}
        onChange({content}, {restartsPreview: true})
      }}
    />
    <TouchableLink
      type="web"
      link={build.googleCalendarHelpURL}
      text="How do I find a Google Calendar ID?"
      textStyle={styles.link}
    />
  </>
)

const BackgroundColor = ({draft, onChange}: SettingsProps) => (
  <InputBox
    openStyle
    colorPicker
    header="Background Color"
    value={draft.content.backgroundColor}
    onChangeText={backgroundColor => onChange({content: {backgroundColor}}, {restartsPreview: true})}
  />
)

function FeedSettings(props: Props) {
  const navigation = useNavigation()
  const {draft, onChange, showsEditorsSaved} = props
  const {feedType, feedTopic, disableLikes, disableComments, activityFeed = ''} = draft.content
  const isChat = feedType === 'chat'
  const set = (content: Partial<Content>) => onChange({content}, {restartsPreview: true})

  return (
    <>
      {/* Hidden for a new screen, since the admin has just chosen its style in `TypeChooser`. */}
      {draft.navName ? (
        <View role="radiogroup" aria-label="Display Style">
          <SectionHeading style={styles.heading}>Display Style</SectionHeading>
          <Checkbox
            radio
            checked={isChat}
            text={withBold('*Group Chat*, like WhatsApp or Slack')}
            onChange={() => set({feedType: 'chat'})}
          />
          <Checkbox
            radio
            checked={!isChat}
            text={withBold('*Activity Feed*, like Facebook or Quora')}
            onChange={() => set({feedType: 'feed'})}
          />
        </View>
      ) : null}
      <InputBox
        openStyle
        flexibleWidth
        multiline
        header="Discussion Topic"
        placeholder="Optional"
        description="Set this if you want the discussions in this feed to be focused on a particular topic"
        value={feedTopic}
        onChangeText={topic => set({feedTopic: topic})}
      />
      <SectionHeading style={styles.heading}>Engagement</SectionHeading>
      <Checkbox checked={!disableLikes} text="Allow likes" onChange={isOn => set({disableLikes: !isOn})} />
      <Checkbox
        checked={!disableComments}
        text={isChat ? 'Allow replies' : 'Allow comments'}
        onChange={isOn => set({disableComments: !isOn})}
      />
      {isChat ? null : <BackgroundColor {...props} />}
      <SectionHeading style={styles.heading}>{isChat ? 'Chat Members' : 'Feed Subscribers'}</SectionHeading>
      <Button
        small
        flat
        align="left"
        noMargin
        text={isChat ? 'Manage Members' : 'Manage Subscribers'}
        textStyle={styles.bold}
        onPress={() =>
          navigation.push('activityFeedManageUsers', {
            activityFeedID: activityFeed,
            isChatStyle: isChat,
            restrictedToFeedSubscribers: draft.metadata.restrictedToFeedSubscribers,
          })
        }
      />
      {showsEditorsSaved ? <EditorsSavedMessage /> : null}
    </>
  )
}

const styles = StyleSheet.create({
  heading: {marginTop: 25},
  bold: {fontWeight: 'bold'},
  link: {marginTop: 8, textDecorationLine: 'underline'},
})
