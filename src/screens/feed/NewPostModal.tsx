import {useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import {MediaView} from '#/blocks/media/MediaView'
import {iconIDs} from '#/core/icons'
import {keyboardDismissMode} from '#/device/keyboardDismissMode'
import {Analytics} from '#/services/Analytics'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {Button} from '#/ui/Button'
import {CustomDocumentPicker, type PickedPDF} from '#/ui/CustomDocumentPicker'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {TouchableLink} from '#/ui/TouchableLink'
import {isRunning, usePictureUpload, useUpload} from '#/ui/uploads'
import {useWarnBeforeUnload} from '#/ui/useAskBeforeLeaving'
import {useRestorableDraft} from '#/ui/useRestorableDraft'
import {useWhen} from '#/ui/useWhen'

export type NewPost = {
  message: string
  media?: string
  link?: {url: string; name: string}
  allowRSVP: boolean
}

/** What the user has entered. The image and the document may still be uploading, even after the sheet was closed. */
type Draft = Pick<NewPost, 'message' | 'allowRSVP'> & {picture?: string; document?: PickedPDF | null}

type Props = {
  /**
   * Identifies the feed or thread. If the sheet is closed before the post is sent, or if the post is refused after the
   * sheet was closed, the next sheet with the same name shows the post again.
   */
  draftName: string
  userName?: string
  onSubmit: (post: NewPost) => Promise<object>
  onClose: () => void
  isChatStyle?: boolean
  showRSVPOption?: boolean
}

/** A sheet for writing a post or a comment. */
export const NewPostModal = (props: Props) => (
  <BottomSheetModal
    fullStyle
    backgroundColor="white"
    onClose={props.onClose}
    content={<NewPostModalContent {...props} />}
  />
)

function NewPostModalContent({draftName, userName, onSubmit, onClose, isChatStyle, showRSVPOption = true}: Props) {
  const {draft, setDraft, isSent, send} = useRestorableDraft<Draft>(
    `post ${draftName}`,
    () => ({message: '', allowRSVP: false}),
    {savesUnsent: true},
  )
  const {message, picture, document, allowRSVP} = draft
  const changeDraft = (changes: Partial<Draft>) => setDraft(previous => ({...previous, ...changes}))
  const {pick, percent} = usePictureUpload(picture)
  const [isSourceMenuOpen, setIsSourceMenuOpen] = useState(false)
  const uploads = [useUpload(picture), useUpload(document?.file)]
  const [media, url] = uploads.map(upload => upload?.url)
  const link = document && url ? {url, name: document.name} : undefined
  const isEmpty = !message && !media && !link
  useWarnBeforeUnload(!isEmpty && !isSent)

  // `onClose` is called in an effect, since effects don't run after this sheet was closed. Otherwise a late response
  // could close the next sheet.
  const [isPosted, setIsPosted] = useState(false)
  useWhen(isPosted, onClose)

  const post = async () => {
    if (await send(onSubmit({message, media, link, allowRSVP}), "We couldn't post your message. Please try again."))
      setIsPosted(true)
  }
  const addPicture = async (takeNew: boolean) => {
    const eventDetails = {type: 'image', takeNew}
    Analytics.logEvent('touch_NewPostModal_uploadMedia', eventDetails)
    let uri: string | undefined
    const fileURL = await pick({
      takeNew,
      uploadedByEndUser: true,
      onUploadStart: file => {
        uri = file
        Analytics.logEvent('action_NewPostModal_uploadMediaStarting', {...eventDetails, uri})
        changeDraft({picture: file})
      },
    })
    if (fileURL) Analytics.logEvent('action_NewPostModal_uploadMediaComplete', {...eventDetails, uri, media: fileURL})
    else changeDraft({picture: undefined})
    setIsSourceMenuOpen(false)
  }

  const extras = (
    <>
      <Control
        icon={media ? iconIDs['image-off-outline'] : 'photos'}
        text={media ? 'Remove Image' : 'Add Image'}
        onPress={() => (media ? changeDraft({picture: undefined}) : setIsSourceMenuOpen(true))}
      />
      <CustomDocumentPicker
        useChatStyle
        color={grey}
        isNew={!link}
        file={document?.file}
        onUploadStart={pickedPDF => changeDraft({document: pickedPDF})}
        onUpload={(fileURL, name) =>
          Analytics.logEvent('action_NewPostModal_uploadPDFComplete', {type: 'pdf', url: fileURL, name})
        }
      />
      {showRSVPOption ? <EventSwitch isOn={allowRSVP} onPress={() => changeDraft({allowRSVP: !allowRSVP})} /> : null}
    </>
  )

  return (
    <ScrollView
      style={styles.scroller}
      contentContainerStyle={styles.content}
      keyboardDismissMode={keyboardDismissMode}
      keyboardShouldPersistTaps="handled"
    >
      <InputBox
        openStyle
        multiline
        header={userName || 'New Post'}
        accessibilityLabel="Write your message here"
        placeholder="Write your message here"
        editable={!isSent}
        value={isSent ? '' : message}
        onChangeText={text => changeDraft({message: text})}
      />
      {isSent ? (
        <Busy text="Posting..." />
      ) : (
        <>
          {percent !== null && !media && !link ? (
            <Busy text={`${percent}% uploaded...`} />
          ) : (
            <View style={styles.controls}>
              {isSourceMenuOpen ? (
                <PictureSource onPick={addPicture} onCancel={() => setIsSourceMenuOpen(false)} />
              ) : (
                extras
              )}
            </View>
          )}
          {media ? <MediaView item={{type: 'image', image: media}} dontAllowZoom /> : null}
          {link ? <TouchableLink type="web" link={link.url} text={`Attachment: ${link.name}`} openExternally /> : null}
          {allowRSVP ? <HelpText noteStyle text={aboutRSVPs(isChatStyle ? 'group chat' : 'feed')} /> : null}
          <Button
            text="Post"
            icon="send"
            // A post can't be sent before its uploads have finished.
            isIncomplete={isEmpty || uploads.some(isRunning)}
            style={styles.post}
            textStyle={styles.postText}
            onPress={post}
          />
        </>
      )}
    </ScrollView>
  )
}

const aboutRSVPs = (noun: string) =>
  `This post will include an option for members to RSVP (similar to the "like" button). This is useful if this post is about an upcoming event and you want to know who will be attending. You (and everyone in this ${noun}) will be able to see who RSVPs by pressing and holding the "RSVP" button.`

const PictureSource = ({onPick, onCancel}: {onPick: (takeNew: boolean) => Promise<void>; onCancel: () => void}) => (
  <View style={styles.chooser}>
    <Text style={styles.heading}>Add an image:</Text>
    <View style={styles.choices}>
      <Button small text="Take Photo" icon="camera" onPress={() => void onPick(true)} />
      <Button small text="Upload" icon="upload" onPress={() => void onPick(false)} />
    </View>
    <TouchableLink type="button" text="Cancel" textStyle={styles.cancel} onPress={onCancel} />
  </View>
)

const EventSwitch = ({isOn, onPress}: {isOn: boolean; onPress: () => void}) => (
  <Touchable accessibilityRole="switch" aria-checked={isOn} style={styles.control} onPress={onPress}>
    <Icon
      set="MaterialCommunityIcons"
      name={isOn ? 'calendar-check' : 'calendar-blank-outline'}
      size={20}
      color={isOn ? '#4CAF50' : grey}
    />
    <Text style={[styles.controlText, isOn && styles.on]}>Event</Text>
  </Touchable>
)

const Busy = ({text}: {text: string}) => (
  <View role="status" style={styles.busy}>
    <ActivityIndicator size="large" color="gray" accessibilityLabel="Loading" />
    <Text style={styles.busyText}>{text}</Text>
  </View>
)

const Control = ({icon, text, onPress}: {icon: string; text: string; onPress: () => void}) => (
  <Touchable style={styles.control} onPress={onPress}>
    <Icon icon={icon} size={20} color={grey} />
    <Text style={styles.controlText}>{text}</Text>
  </Touchable>
)

const grey = '#6b7178'

const styles = StyleSheet.create({
  scroller: {width: '100%'},
  content: {padding: 20, paddingBottom: 60},
  controls: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 22, marginVertical: 8},
  control: {flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44},
  controlText: {fontSize: 16, color: grey},
  on: {color: '#2e7d32', fontWeight: 'bold'},
  chooser: {width: '100%', alignItems: 'center'},
  heading: {fontSize: 16, fontWeight: 'bold', marginBottom: 6},
  choices: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center'},
  cancel: {paddingVertical: 10},
  busy: {alignItems: 'center', marginVertical: 30, gap: 12},
  busyText: {fontSize: 16, color: grey},
  post: {marginTop: 20},
  postText: {fontSize: 24, fontWeight: 'bold'},
})
