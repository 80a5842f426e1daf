import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {icons} from '#/core/icons'
import {choosePDF} from '#/device/documents'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {Button} from './Button'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {Touchable} from './Touchable'
import {isRunning, upload, useUpload, waitForUpload} from './uploads'

/** A PDF that is on its way to the file store. */
export type PickedPDF = {file: string; name: string}

type Props = {
  /** There is no PDF yet. */
  isNew?: boolean
  /** One that was chosen here before. */
  file?: string
  /** Called as the upload begins, for callers that may be saved or closed before it ends; null when it was given up. */
  onBegin?: (document: PickedPDF | null) => void
  /** Called with the file's lasting address, even if the picker is gone by then. */
  onUpload?: (url: string, name: string) => void
  /** Small and grey, for composers. */
  useChatStyle?: boolean
  /** With `useChatStyle`: the colour of the texts beside it. */
  color?: string
}

/** Uploads a PDF from a computer; on a phone it tells how to get there. */
export function CustomDocumentPicker({isNew, file, onBegin, onUpload, useChatStyle = false, color = '#868686'}: Props) {
  const [selectedURI, setSelectedURI] = useState<string>()
  const currentUpload = useUpload(file ?? selectedURI)
  const isUploading = isRunning(currentUpload)
  const percent = currentUpload?.percent

  const pick = async (choose: NonNullable<typeof choosePDF>) => {
    const document = await choose().catch(() => null)
    if (!document) return
    const {uri, name} = document
    // Members may add files to their own folder only; it also decides the name.
    const locationName = Firebase.generateUploadedFileName('document.pdf', useChatStyle).slice(1)
    onBegin?.({file: uri, name})
    setSelectedURI(uri)
    upload(uri, {noun: 'PDF', locationName, title: name})
    const url = await waitForUpload(uri)
    if (url) onUpload?.(url, name)
    else onBegin?.(null)
  }
  const onPress = () => (choosePDF ? void pick(choosePDF) : sendToComputer())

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
      <Icon icon={icons['file-pdf']} size={20} color={color} />
      <Text style={[styles.text, {color}]}>{isUploading ? `${percent}%` : `${isNew ? 'Add' : 'Replace'} PDF`}</Text>
    </Touchable>
  )
}

/** An alert on phones, where PDF files can't be chosen. */
export const sendToComputer = (title = 'Open on Computer') =>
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
