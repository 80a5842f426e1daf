import {StyleSheet, View} from 'react-native'
import type {MediaBlock} from '#/core/blocks'
import {videoOf} from '#/core/videoLinks'
import {Button} from '#/ui/Button'
import {ButtonSwitches} from '#/ui/ButtonSwitches'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {StatusMessage} from '#/ui/StatusMessage'
import {isRunning, upload} from '#/ui/uploads'
import {build} from '#build/build'
import type {EditorProps} from '../editing/editorProps'
import {TapToEdit} from '../editing/TapToEdit'
import {useUploadOf} from '../files'
import {MediaView} from './MediaView'

const serviceNames: Record<string, string | undefined> = {youtube: 'YouTube', vimeo: 'Vimeo'}

/** Edits an image or a video: its size and its source. */
export function MediaEditor({item, edit, state}: EditorProps<MediaBlock>) {
  const fileUpload = useUploadOf(item)
  const {type, mediaToUpload, small, uploaded, loop} = item
  const isOpen = state === 'open'
  const isPicture = type === 'image'
  const isUploading = isRunning(fileUpload)

  // Empty while a file is uploading, and if its upload has failed. After a failure, the user can enter a URL instead.
  const storedURL = mediaToUpload ? '' : item[type]
  const {service = ''} = videoOf(storedURL)
  const setURL = (url: string) => {
    // If the user pastes an image as a data URL, it is uploaded like a selected file.
    const file = isPicture && /^data:image\//i.test(url.trim()) ? url.trim() : undefined
    if (file) upload(file, {noun: 'picture'})
    edit.change({[type]: file ?? url, mediaToUpload: file, isAIGenerated: undefined, awaitedUpload: undefined})
  }

  return (
    <View>
      <TapToEdit
        // A second tap on an image closes its editor. On a video, taps control the player.
        edit={isOpen ? {open: edit.close} : edit}
        state={isOpen && isPicture ? 'closed' : state}
        label={isPicture ? 'Picture' : 'Video'}
      >
        <View style={styles.media}>
          <MediaView item={item} isInEditor />
        </View>
      </TapToEdit>
      {fileUpload?.hasFailed ? (
        <View style={styles.settings}>
          <StatusMessage type="error" message="That file couldn't be uploaded." style={styles.failure} />
          <Button text="Try again" small disabled={state === 'locked'} onPress={() => upload(fileUpload.file)} />
        </View>
      ) : null}
      {isOpen ? (
        <View style={styles.settings}>
          {isPicture ? (
            <ButtonSwitches
              leftOption="Small"
              rightOption="Large"
              initialButtonState={small ? 'left' : 'right'}
              leftAction={() => edit.change({small: true})}
              rightAction={() => edit.change({small: undefined})}
            />
          ) : null}
          {isUploading || uploaded ? null : (
            <InputBox
              header={isPicture ? 'Link to Image' : 'Link to Video'}
              description={isPicture ? undefined : 'YouTube, Vimeo, or a file URL (mp4, mov, etc.)'}
              keyboardType="url"
              value={storedURL}
              onChangeText={setURL}
              browseForLinkOptions={{show: true, originalURL: build.imageSearchURL, onPickURL: setURL}}
            />
          )}
          {serviceNames[service] && !uploaded ? (
            <HelpText text={`Detected a ${serviceNames[service]} link 👍`} />
          ) : null}
          {isPicture || service ? null : (
            <>
              <FieldHeading text="Settings" style={styles.heading} />
              <Checkbox
                text="Loop video at end"
                checked={Boolean(loop)}
                onChange={checked => edit.change({loop: checked || undefined})}
              />
            </>
          )}
          <Button text="✓ Done" small color={palette.textSecondary} style={styles.done} onPress={edit.close} />
        </View>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  media: {paddingHorizontal: '3%'},
  settings: {width: '90%', alignSelf: 'center'},
  failure: {width: '100%', marginTop: 20},
  heading: {marginTop: 20},
  done: {marginTop: 30},
})
