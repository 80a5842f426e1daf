import {ActivityIndicator} from 'react-native'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {save} from '#/ui/save'
import {TouchableLink} from '#/ui/TouchableLink'
import {canGenerateBody, canGenerateTitle, generateBody, generateTitle} from './aiTexts'
import {ExpandSectionButton} from './ExpandSectionButton'
import type {EditedNotification} from './notification'

type Props = {
  notification: EditedNotification
  onChange: (fields: Partial<EditedNotification>) => void
  hasLink: boolean
  onAddLink: () => void
  generating: GeneratedFields
  setGenerating: (update: (previous: GeneratedFields) => GeneratedFields) => void
}

/** Which texts the AI is writing. Their fields are hidden until it has finished. */
export type GeneratedFields = {title: boolean; body: boolean}

/** Fields for the texts and the link of a notification. The AI can write missing texts. */
export function MessageFields({notification, onChange, hasLink, onAddLink, generating, setGenerating}: Props) {
  const {title, body, url} = notification

  const addTitle = async () => {
    if (generating.title || !canGenerateTitle(notification)) return
    setGenerating(previous => ({...previous, title: true}))
    // The user didn't ask for this title, so a failure isn't shown.
    onChange((await generateTitle(notification).catch(() => null)) ?? {})
    setGenerating(previous => ({...previous, title: false}))
  }
  const addBody = async () => {
    setGenerating(previous => ({...previous, body: true}))
    // Stores nothing: `save` only shows the error message here.
    onChange(
      (await save(generateBody(notification), {errorMessage: "We couldn't draft that. Please try again."})) || {},
    )
    setGenerating(previous => ({...previous, body: false}))
  }

  return (
    <>
      {generating.title ? (
        <GeneratingField text="Message title" />
      ) : (
        <InputBox
          flexibleWidth
          header="Message title"
          placeholder="Required"
          value={title}
          onChangeText={text => onChange({title: text})}
        />
      )}
      {generating.body ? (
        <GeneratingField text="Message content" />
      ) : (
        <InputBox
          header="Message content"
          placeholder="Optional"
          multiline
          minHeight={80}
          flexibleWidth
          value={body}
          onChangeText={text => onChange({body: text})}
          onBlur={() => void addTitle()}
        />
      )}
      {canGenerateBody(notification) && !generating.body ? (
        <TouchableLink
          type="button"
          text="Draft it for me with Vantilo AI"
          textStyle={{paddingVertical: 8}}
          onPress={() => void addBody()}
        />
      ) : null}
      {hasLink ? (
        <InputBox
          flexibleWidth
          header="Link"
          placeholder="Optional"
          keyboardType="url"
          value={url}
          onChangeText={text => onChange({url: text})}
          browseForLinkOptions={{show: true, onPickURL: pickedURL => onChange({url: pickedURL})}}
        />
      ) : (
        <ExpandSectionButton text="Add a Link" onPress={onAddLink} />
      )}
    </>
  )
}

const GeneratingField = ({text}: {text: string}) => (
  <>
    <FieldHeading text={text} style={{marginTop: 20}} />
    <ActivityIndicator size="large" color="gray" accessibilityLabel={`Drafting: ${text}`} style={{margin: 12}} />
  </>
)
