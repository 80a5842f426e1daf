/*
 * Picks the inputs by the button's type and passes every edit on as a partial block, without any
 * state of its own. Some types share a field: web and PDF buttons both use `url`, text messages
 * and chats both use `recipient`. A value therefore stays in the block when the action changes to
 * one with the same field.
 */
import type {ButtonBlock} from '#/core/blocks'
import {Checkbox} from '#/ui/Checkbox'
import {CustomDocumentPicker} from '#/ui/CustomDocumentPicker'
import {FieldHeading} from '#/ui/FieldHeading'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import type {EditActions} from '../editing/editorProps'

/** The inputs for a button's target and its options, such as a URL, a phone number or a PDF. */
export function TargetFields({item, edit: {change}}: {item: ButtonBlock; edit: EditActions<ButtonBlock>}) {
  switch (item.type) {
    // The link can be typed or picked by browsing, and both end up in `url`. It may lack a scheme
    // and contain placeholders, since these are resolved only when the button is pressed.
    case 'button_web':
      return (
        <>
          <InputBox
            header="Link"
            keyboardType="url"
            value={item.url}
            onChangeText={url => change({url})}
            browseForLinkOptions={{show: true, onPickURL: url => change({url})}}
          />
          <FieldHeading text="Embedding" style={{marginTop: 20}} />
          <Checkbox
            text="Open externally in browser"
            checked={item.openExternally}
            onChange={openExternally => change({openExternally})}
          />
          <HelpText text="If enabled, the link will open externally in the phone's web browser rather than within the app itself. This is generally not recommended except for pages that don't render well in the in-app browser." />
        </>
      )
    // Both fields may stay empty. `ButtonView` doesn't hide the button for that and passes an
    // example number as the recipient.
    case 'button_sms':
      return (
        <>
          <InputBox
            header="Text Message"
            description="This is the text message that will be populated by default"
            multiline
            value={item.content}
            onChangeText={content => change({content})}
          />
          <InputBox
            header="Text Message Recipient"
            description="This is phone number of who the text will go to by default"
            value={item.recipient}
            onChangeText={recipient => change({recipient})}
          />
        </>
      )
    case 'button_email':
      return (
        <InputBox
          header="Email Address"
          description="This is who will receive the email"
          keyboardType="email-address"
          value={item.email}
          onChangeText={email => change({email})}
        />
      )
    case 'button_call':
      return (
        <InputBox
          header="Phone Number"
          description="This is the number that will be called when the user presses this button"
          keyboardType="number-pad"
          value={item.number}
          onChangeText={number => change({number})}
        />
      )
    // The picked file is kept in `mediaToUpload`, apart from the `url` of an earlier upload, and
    // `ButtonEditor` accepts either as a target. Picking a file also replaces the title with the
    // file's name, while removing it clears only the file and leaves the title.
    case 'button_pdf':
      return (
        <>
          <FieldHeading text="PDF Document" description={item.url || 'No PDF uploaded yet.'} style={{marginTop: 20}} />
          <CustomDocumentPicker
            isNew={!item.url}
            file={item.mediaToUpload}
            onUploadStart={document =>
              change(document ? {mediaToUpload: document.file, title: document.name} : {mediaToUpload: undefined})
            }
          />
        </>
      )
    // Screens, members and apps are selected in `TargetDropdown` instead, and sharing the app
    // needs no target.
    default:
      return null
  }
}
