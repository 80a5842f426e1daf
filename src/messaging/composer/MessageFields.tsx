import {ActivityIndicator} from 'react-native'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {save} from '#/ui/save'
import {TouchableLink} from '#/ui/TouchableLink'
import {draftBody, draftTitle, lacksTitle, mayDraftBody} from './drafts'
import type {Notification} from './notification'
import {SectionButton} from './SectionButton'

type Props = {
  notification: Notification
  write: (fields: Partial<Notification>) => void
  showsLink: boolean
  addLink: () => void
  /** Texts that the AI is writing. Their fields are hidden until it has finished. */
  isDrafting: Drafting
  setIsDrafting: (change: (now: Drafting) => Drafting) => void
}

export type Drafting = {title: boolean; body: boolean}

/** Fields for the texts and the link of a notification. The AI can write missing texts. */
export function MessageFields({notification, write, showsLink, addLink, isDrafting, setIsDrafting}: Props) {
  const {title, body, url} = notification

  const addTitle = async () => {
    if (isDrafting.title || !lacksTitle(notification)) return
    setIsDrafting(now => ({...now, title: true}))
    // This runs automatically, so a failure isn't shown.
    write((await draftTitle(notification).catch(() => null)) ?? {})
    setIsDrafting(now => ({...now, title: false}))
  }
  const addBody = async () => {
    setIsDrafting(now => ({...now, body: true}))
    write((await save(draftBody(notification), {sentence: "We couldn't draft that. Please try again."})) || {})
    setIsDrafting(now => ({...now, body: false}))
  }

  return (
    <>
      {isDrafting.title ? (
        <BeingDrafted text="Message title" />
      ) : (
        <InputBox
          flexibleWidth
          header="Message title"
          placeholder="Required"
          value={title}
          onChangeText={text => write({title: text})}
        />
      )}
      {isDrafting.body ? (
        <BeingDrafted text="Message content" />
      ) : (
        <InputBox
          header="Message content"
          placeholder="Optional"
          multiline
          minHeight={80}
          flexibleWidth
          value={body}
          onChangeText={text => write({body: text})}
          onBlur={() => void addTitle()}
        />
      )}
      {mayDraftBody(notification) && !isDrafting.body ? (
        <TouchableLink
          type="button"
          text="Draft it for me with Vantilo AI"
          textStyle={{paddingVertical: 8}}
          onPress={() => void addBody()}
        />
      ) : null}
      {showsLink ? (
        <InputBox
          flexibleWidth
          header="Link"
          placeholder="Optional"
          keyboardType="url"
          value={url}
          onChangeText={text => write({url: text})}
          browseForLinkOptions={{show: true, onPickURL: picked => write({url: picked})}}
        />
      ) : (
        <SectionButton text="Add a Link" onPress={addLink} />
      )}
    </>
  )
}

const BeingDrafted = ({text}: {text: string}) => (
  <>
    <FieldHeading text={text} style={{marginTop: 20}} />
    <ActivityIndicator size="large" color="gray" accessibilityLabel={`Drafting: ${text}`} style={{margin: 12}} />
  </>
)
