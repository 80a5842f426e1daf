import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {iconIDs} from '#/core/icons'
import {choosePDF} from '#/device/documents'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {Button} from './Button'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {isRunning, upload, useUpload, waitForUpload} from './uploads'

/** A PDF that is being uploaded. `file` is its local URI. */
export type PickedPDF = {file: string; name: string}

type Props = {
  /** Whether this adds a PDF instead of replacing one. */
  isNew?: boolean
  /** Local URI of a PDF that was chosen here before. Its upload may still be running. */
  file?: string
  /**
   * Called when an upload starts, since the form may be saved or closed before it ends. Called again with null if the
   * user cancels the upload.
   */
  onUploadStart?: (document: PickedPDF | null) => void
  /** Called with the permanent URL, even if the picker is closed by then. */
  onUpload?: (url: string, name: string) => void
  /** Small and without a background, for the form of a new post. */
  useChatStyle?: boolean
  /** With `useChatStyle`: colour of the icon and the text. */
  color?: string
}

/** Uploads a PDF. On phones, which can't choose PDF files, explains how to do it on a computer. */
export function CustomDocumentPicker({
  isNew,
  file,
  onUploadStart,
  onUpload,
  useChatStyle = false,
  color = '#868686',
}: Props) {
  const [selectedURI, setSelectedURI] = useState<string>()
  const currentUpload = useUpload(file ?? selectedURI)
  const isUploading = isRunning(currentUpload)
  const percent = currentUpload?.percent

  const pick = async (choose: NonNullable<typeof choosePDF>) => {
    const document = await choose().catch(() => null)
    if (!document) return
    const {uri, name} = document
    // Files of posts go to the member's own folder, since members may upload only there. `upload` adds the slash at the
    // start by itself.
    const locationName = Firebase.generateUploadedFileName('document.pdf', useChatStyle).slice(1)
    onUploadStart?.({file: uri, name})
    setSelectedURI(uri)
    upload(uri, {noun: 'PDF', locationName, title: name})
    const url = await waitForUpload(uri)
    if (url) onUpload?.(url, name)
    else onUploadStart?.(null)
  }
  const onPress = () => (choosePDF ? void pick(choosePDF) : alertPDFNeedsComputer())

  if (!useChatStyle) {
    return (
      <Button
        small
        align="left"
        text={isUploading ? `Uploading ${percent}%...` : isNew ? 'Upload PDF' : 'Replace PDF'}
        textStyle={{fontWeight: 'bold'}}
        disabled={isUploading}
        onPress={onPress}
      />
    )
  }
  return (
    <Touchable activeOpacity={0.7} style={styles.row} disabled={isUploading} onPress={onPress}>
      <Icon icon={iconIDs['file-pdf']} size={20} color={color} />
      <Text style={[styles.text, {color}]}>{isUploading ? `${percent}%` : `${isNew ? 'Add' : 'Replace'} PDF`}</Text>
    </Touchable>
  )
}

/** Shows an alert for phones, where PDF files can't be chosen. */
export const alertPDFNeedsComputer = (title = 'Open on Computer') =>
  Util.alert(
    title,
    "New PDF files can only be uploaded from your computer.\n\nTo open your app on your computer, open the web version in your phone's browser. Then, copy the page link and send it to your computer so you can log in from there. Make sure to bookmark the page for easy access!",
    [
      {text: 'Cancel', style: 'cancel'},
      {
        text: 'Open in Browser',
        onPress: () =>
          void Database.fetchPrimaryMetaApp()
            .then(({webLink}) => Util.openURL(webLink))
            .catch(() => {}),
      },
    ],
  )

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', marginVertical: 10},
  text: {marginLeft: 10, fontSize: 16},
})
