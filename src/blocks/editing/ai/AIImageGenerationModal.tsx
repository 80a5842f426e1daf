import {useRef, useState} from 'react'
import {ActivityIndicator, Keyboard, KeyboardAvoidingView, ScrollView, StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {Modal} from '#/ui/Modal'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'

type Props = {
  visible: boolean
  onClose: () => void
  /** Called with the image as a data URL, and with its prompt. */
  onImageGenerated: (image: string, prompt: string) => void
}

const color = Glob.get('vantiloColor')
const defaultError = 'Failed to generate image. Please try again.'

/** Generates an image from the user's description. */
export function AIImageGenerationModal({visible, onClose, onImageGenerated}: Props) {
  const [prompt, setPrompt] = useState('')
  const [runningRequest, setRunningRequest] = useState<AbortController | null>(null)
  const latestRequest = useRef<AbortController>(null)
  const description = prompt.trim()

  const setRequest = (request: AbortController | null) => {
    latestRequest.current = request
    setRunningRequest(request)
  }

  const generate = async () => {
    if (!description) return
    Analytics.logEvent('touch_AIImageGenerationModal_StartGenerating', {prompt: description})
    const request = new AbortController()
    setRequest(request)
    const reply = await Database.aiGenerateImage(description, '1024x1024', request.signal).catch(() => null)
    // The user has cancelled this request. Another one may be running by now.
    if (latestRequest.current !== request) return
    setRequest(null)
    if (!reply?.success || !reply.imageBase64) {
      return Util.alert('Generation Failed', reply?.message || defaultError)
    }
    onImageGenerated(`data:image/png;base64,${reply.imageBase64}`, description)
    setPrompt('')
    onClose()
  }
  const cancel = () => {
    console.debug('Image generation cancelled by user')
    runningRequest?.abort()
    setRequest(null)
  }
  const close = () => {
    if (runningRequest) return cancel()
    setPrompt('')
    onClose()
  }

  return (
    <Modal
      transparent
      visible={visible}
      statusBarTranslucent
      animationType="fade"
      label="Generate with AI"
      onRequestClose={close}
    >
      <KeyboardAvoidingView behavior="padding" style={styles.backdrop}>
        {/* Tapping beside the dialog hides the keyboard. A button here would get the focus when the dialog opens. */}
        <View
          style={StyleSheet.absoluteFill}
          onStartShouldSetResponder={() => true}
          onResponderRelease={Keyboard.dismiss}
        />
        <View style={styles.card}>
          <ScrollView
            style={styles.scroller}
            contentContainerStyle={styles.content}
            keyboardShouldPersistTaps="handled"
          >
            <View style={styles.robot}>
              <Icon icon="robot-happy-outline" size={44} />
            </View>
            <Text role="heading" aria-level={2} style={styles.title}>
              Generate with AI
            </Text>
            <Text style={styles.text}>
              Describe what you'd like to see and Vantilo AI will attempt to make it for you.
            </Text>
            <TextInput
              multiline
              accessibilityLabel="What the picture shows"
              placeholder="A serene mountain lake at sunset with snow-capped peaks reflecting in the water"
              editable={!runningRequest}
              value={prompt}
              onChangeText={setPrompt}
              style={styles.field}
            />
            {runningRequest ? (
              <>
                <View role="status" style={styles.busy}>
                  <ActivityIndicator aria-hidden size="large" color={color} />
                  <Text style={styles.creating}>Creating your image...</Text>
                  <Text style={styles.patience}>This may take around 30 seconds.</Text>
                </View>
                <DialogButton
                  text="Cancel Generation"
                  icon="close-circle"
                  color="white"
                  backgroundColor="#EF4444"
                  onPress={cancel}
                />
              </>
            ) : (
              <>
                <DialogButton
                  text="Generate Image"
                  icon="sparkles"
                  color={description ? 'white' : '#9CA3AF'}
                  backgroundColor={description ? color : '#E5E7EB'}
                  onPress={description ? () => void generate() : undefined}
                />
                <DialogButton text="Cancel" icon="close" color="#6B7280" onPress={close} />
              </>
            )}
          </ScrollView>
          {runningRequest ? null : (
            <Touchable accessibilityLabel="Close" hitSlop={8} style={styles.close} onPress={close}>
              <Icon set="Ionicons" name="close" size={20} color="#6B7280" />
            </Touchable>
          )}
        </View>
      </KeyboardAvoidingView>
    </Modal>
  )
}

type DialogButtonProps = {text: string; icon: string; color: string; backgroundColor?: string; onPress?: () => void}

/** A button in the full width of the dialog. It is outlined unless it has a background colour. */
const DialogButton = ({text, icon, color: textColor, backgroundColor, onPress}: DialogButtonProps) => (
  <Touchable
    disabled={!onPress}
    style={[styles.button, backgroundColor ? {backgroundColor} : styles.outlined]}
    onPress={onPress}
  >
    <Icon set="Ionicons" name={icon} size={20} color={textColor} />
    <Text style={[styles.buttonText, {color: textColor}]}>{text}</Text>
  </Touchable>
)

const styles = StyleSheet.create({
  backdrop: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.5)'},
  card: {
    width: Math.min(Glob.get('dimensions').fullWidth - 40, 400),
    maxHeight: '95%',
    borderRadius: 24,
    backgroundColor: 'white',
    ...shadow(0.25, 20),
  },
  scroller: {flexGrow: 0, flexShrink: 1},
  content: {padding: 24, alignItems: 'center'},
  robot: {
    width: 80,
    height: 80,
    borderRadius: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color,
  },
  title: {marginTop: 16, fontSize: 24, fontWeight: 'bold', color: '#1F2937'},
  text: {marginVertical: 8, fontSize: 15, lineHeight: 22, textAlign: 'center', color: '#6B7280'},
  field: {
    width: '100%',
    minHeight: 100,
    marginVertical: 12,
    padding: 14,
    borderRadius: 14,
    backgroundColor: '#F9FAFB',
    fontSize: 16,
    color: '#1F2937',
    verticalAlign: 'top',
  },
  busy: {
    width: '100%',
    marginBottom: 12,
    padding: 16,
    borderRadius: 14,
    alignItems: 'center',
    backgroundColor: '#F5F3FF',
  },
  creating: {marginTop: 10, fontSize: 16, fontWeight: '600', color: '#1F2937'},
  patience: {marginTop: 4, fontSize: 13, color: '#6B7280'},
  button: {
    width: '100%',
    minHeight: 50,
    marginTop: 10,
    borderRadius: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  buttonText: {fontSize: 16, fontWeight: '600'},
  outlined: {borderWidth: 1, borderColor: '#D1D5DB'},
  close: {
    position: 'absolute',
    top: 16,
    right: 16,
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.1)',
  },
})
