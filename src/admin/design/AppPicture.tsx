import {Image, StyleSheet, View} from 'react-native'
import {Uploading} from '#/blocks/media/Uploading'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {FieldHeading} from '#/ui/FieldHeading'
import {useRead} from '#/ui/reading'
import {save} from '#/ui/save'
import {usePictureUpload} from '#/ui/uploads'

const pictures = {
  logo: {header: 'Logo', upload: 'Upload Logo', change: 'Change Logo', remove: 'Remove Logo'},
  background: {
    header: 'App Background Image',
    upload: 'Upload Background Image',
    change: 'Change Background',
    remove: 'Remove Background',
  },
  navbar: {
    header: 'Navigation Bar Image',
    upload: 'Upload Nav Bar Image',
    change: 'Change Navigation Bar',
    remove: 'Remove Navigation Bar',
  },
}

type Props = {
  name: keyof typeof pictures
  description?: string
  onChange: () => void
}

/** Sets the app's logo, background or navigation bar image. Changes apply at once, unlike the rest of the form. */
export function AppPicture({name, description, onChange}: Props) {
  const showDialog = useDialog()
  const {header, ...texts} = pictures[name]
  const file = `${name}.png`
  const stored = useRead(() => Firebase.getMediaURLAsync(file).catch(() => null), [file])
  const {pick, percent} = usePictureUpload()
  const url = stored.value

  const show = (newURL: string | null) => {
    stored.setValue(newURL)
    onChange()
  }
  const upload = async () => {
    // `isQuiet`: shows no alert if the user refuses the permission.
    const uploaded = await pick({locationName: file, isQuiet: true})
    if (uploaded) show(uploaded)
  }
  const remove = async () => {
    const isRemoved = await save(Firebase.deleteImage(file), {
      errorMessage: "Your picture couldn't be removed. Please try again.",
    })
    if (isRemoved) show(null)
  }
  const confirmRemoval = () =>
    showDialog({
      title: 'Heads up!',
      message: `Are you sure you want to delete the ${name}?`,
      confirm: {text: '💥 Remove', onPress: () => void remove()},
      cancel: {text: '✋ Cancel'},
    })

  return (
    <View style={styles.block}>
      <FieldHeading text={header} description={description} />
      {url === null && percent === null ? (
        <Button
          text={texts.upload}
          icon="upload"
          style={styles.upload}
          textStyle={{fontSize: 18}}
          onPress={() => void upload()}
        />
      ) : (
        <>
          {percent === null ? (
            <Image
              source={url ? {uri: url} : undefined}
              resizeMode="contain"
              style={styles.picture}
              accessibilityLabel={header}
            />
          ) : (
            <Uploading percent={percent} style={styles.picture} />
          )}
          <Button text={texts.change} small disabled={percent !== null} onPress={() => void upload()} />
          <Button
            text={texts.remove}
            small
            color={Glob.get('dangerRed')}
            disabled={percent !== null}
            onPress={confirmRemoval}
          />
        </>
      )}
    </View>
  )
}

const {width, height} = Glob.get('dimensions')
const side = Glob.deviceHasTabletDimensions() ? 0.2 * height : width / 2

const styles = StyleSheet.create({
  block: {width: '100%', marginTop: 20},
  upload: {marginTop: 12},
  picture: {width: side, height: side, alignSelf: 'center', marginVertical: 10},
})
