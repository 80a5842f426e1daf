import {useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {palette} from '#/ui/palette'
import {Button} from '../Button'
import {InputBox} from '../InputBox'
import {lazyComponent} from '../lazyComponent'
import {Style, shadow} from '../Style'
import {Text} from '../Text'
import {Touchable} from '../Touchable'
import {TouchableLink} from '../TouchableLink'
import {usePictureUpload} from '../uploads'
import {useStableCallback} from '../useStableCallback'
import {Icon} from './Icon'
import {pickerIconColor} from './pickerIconColor'

type Props = {
  icon?: string
  /** URL of a custom image, uploaded or on another site. Takes precedence over the icon. */
  iconURL?: string | null
  onSelectIcon?: (uuid: string) => void
  onSetIconURL?: (url: string) => void
  /**
   * Called with the local file when an upload starts, so that the form can be saved before the upload ends. Called with
   * null if the user cancels the upload.
   */
  onUploadStart?: (file: string | null) => void
  onTogglePicker?: (isOpen: boolean) => void
}

// Loaded on demand: it includes some 18,000 icons.
const IconSet = lazyComponent(
  () => import('./IconSet'),
  <ActivityIndicator accessibilityLabel="Loading" style={{margin: 40}} />,
)

/** Shows an icon. A tap opens a list of others, and the upload of own images. The caller stores the selection. */
export function IconPicker({icon, iconURL, onSelectIcon, onSetIconURL, onUploadStart, onTogglePicker}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const [isCustom, setIsCustom] = useState(Boolean(iconURL))
  const [hasLinkField, setHasLinkField] = useState(false)
  const {pick, percent} = usePictureUpload()
  const [query, setQuery] = useState('')

  // An upload ends long after the tap that started it, so the newest callback is needed.
  const setURL = useStableCallback((url: string) => onSetIconURL?.(url))
  /** The image that the user picked last. Null if the user has selected an icon after that. */
  const latestImage = useRef<string | null>(null)

  const toggle = (willOpen: boolean) => {
    onTogglePicker?.(willOpen)
    setIsOpen(willOpen)
    if (!willOpen) setHasLinkField(false)
  }
  const upload = async () => {
    setHasLinkField(false)
    const type = 'image'
    Analytics.logEvent('touch_IconPicker_pickMedia', {type})
    const media = await pick({
      onUploadStart: uri => {
        Analytics.logEvent('action_IconPicker_pickMediaStarting', {type, uri})
        latestImage.current = uri
        onUploadStart?.(uri)
      },
    })
    const uri = latestImage.current
    if (!uri) return
    if (!media) return onUploadStart?.(null)
    Analytics.logEvent('action_IconPicker_pickMediaComplete', {type, uri, media})
    setURL(media)
  }

  return (
    <View style={[styles.picker, isOpen && styles.open]}>
      <Touchable
        style={styles.current}
        accessibilityLabel="Icon"
        aria-expanded={isOpen}
        onPress={() => toggle(!isOpen)}
      >
        <Icon icon={icon} iconURL={iconURL || undefined} size={38} color={pickerIconColor()} />
      </Touchable>
      {isOpen ? <Button text="Done" small flat style={styles.done} onPress={() => toggle(false)} /> : null}

      {isOpen && !isCustom ? (
        <IconSet
          query={query}
          onSearch={setQuery}
          onSelect={uuid => {
            latestImage.current = null
            onSelectIcon?.(uuid)
          }}
          onSetCustomIcon={() => {
            Analytics.logEvent('touch_IconPicker_showsSetCustomIcon')
            setIsCustom(true)
          }}
        />
      ) : null}
      {isOpen && isCustom ? (
        <>
          <Text style={styles.hint}>
            Set a custom image below or{' '}
            <TouchableLink
              type="button"
              text="pick from our icon set"
              onPress={() => {
                Analytics.logEvent('touch_IconPicker_showPickFromIconSet')
                setIsCustom(false)
                setHasLinkField(false)
              }}
            />
            .
          </Text>
          {percent === null ? (
            <>
              {hasLinkField ? (
                <InputBox
                  header="Custom Icon Link"
                  description="Paste a URL to an image file (png, jpg, etc.)"
                  placeholder="https://www.example.com/icon.png"
                  keyboardType="url"
                  multiline
                  value={iconURL}
                  onChangeText={onSetIconURL}
                />
              ) : null}
              <View style={styles.buttons}>
                <Button
                  small
                  icon="upload"
                  text={hasLinkField ? 'Upload Image Instead' : 'Upload Image'}
                  style={hasLinkField && {width: 240}}
                  onPress={() => void upload()}
                />
                {hasLinkField ? null : (
                  <Button small icon="link" text="From URL" onPress={() => setHasLinkField(true)} />
                )}
              </View>
            </>
          ) : (
            <>
              <ActivityIndicator aria-hidden size="large" style={styles.spinner} />
              <Text style={Style.get('subheaderText')}>{percent}% uploaded...</Text>
            </>
          )}
        </>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  picker: {width: '100%', alignItems: 'flex-start'},
  open: {alignItems: 'center', padding: 10, borderWidth: 1, borderColor: '#ddd', borderRadius: 10},
  current: {
    width: 80,
    height: 80,
    margin: 5,
    borderRadius: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'white',
    ...shadow(0.2, 8),
  },
  done: {position: 'absolute', top: 5, right: 5, width: 80, minWidth: 80},
  hint: {marginTop: 10, fontSize: 16, textAlign: 'center', color: palette.textBody},
  buttons: {marginTop: 10, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center'},
  spinner: {marginVertical: 16},
})
