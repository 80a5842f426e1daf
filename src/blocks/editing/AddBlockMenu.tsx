import {useState} from 'react'
import {type DimensionValue, ScrollView, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {useBottomInset} from '#/device/insets'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FitText} from '#/ui/FitText'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import type {contentItemTemplates} from './contentItemTemplates'

type Template = keyof ReturnType<typeof contentItemTemplates>

type Props = {
  /** True for forms, which may also contain questions. */
  isForm: boolean
  /** True if the app sells products. */
  hasProducts: boolean
  onAdd: (template: Template, fields?: object) => void
  onAddDataFeed: () => void
  onAddHTML: () => void
  onPickMedia: (type: 'image' | 'video', takeNew?: boolean) => void
  onGenerateImage: () => void
  onRequestHelp: () => void
  onEditAsText: () => void
}

type Level = 'top' | 'button' | 'image' | 'video' | 'advanced'

type Entry = {text: string; icon?: string; width?: DimensionValue; isFilled?: boolean; onPress: () => void}

const headings: Record<Level, string> = {
  top: 'What would you like to add?',
  button: 'What type of button?',
  image: 'How would you like to add an image?',
  video: 'Add a video:',
  advanced: 'Heads up! These features are somewhat complicated. Please reach out if you want help.',
}

/** The menu of everything that can be added to a screen. Some items open a submenu (`level`). */
export function AddBlockMenu({isForm, hasProducts, onAdd, onPickMedia, ...callbacks}: Props) {
  const [level, setLevel] = useState<Level>('top')
  const paddingBottom = 30 + useBottomInset()
  const isAdvanced = Boolean(Rex.getConfig()?.advancedComponentsEnabled)
  // The platform's own build doesn't offer these, except in development.
  const offersAIPictures = !Glob.get('appIsVantilo') || Glob.get('appIsDevelopmentMode')

  const entry = (text: string, icon: string, onPress: () => void): Entry => ({text, icon, onPress})
  const block = (text: string, icon: string, template: Template, fields?: object) =>
    entry(text, icon, () => onAdd(template, fields))
  const onlyIf = (condition: boolean, ...entries: Entry[]) => (condition ? entries : [])

  const levels: Record<Level, () => Entry[]> = {
    top: () => [
      ...onlyIf(isForm, {...block('Question', iconIDs['help-box'], 'form_question'), width: '90%'}),
      block('Text', iconIDs['format-text'], 'text'),
      entry('Button', 'tapButton', () => setLevel('button')),
      entry('Image', 'photos', () => setLevel('image')),
      entry('Video', iconIDs.video, () => setLevel('video')),
      block('Line', 'horizontalLine', 'horizontal_line'),
      block('Space', iconIDs['arrow-expand-vertical'], 'blank_space'),
      block('PDF', iconIDs['file-pdf'], 'button_pdf'),
      ...onlyIf(hasProducts, block('Product', 'money', 'commerce_product')),
      ...onlyIf(
        isAdvanced,
        entry('Advanced', 'lightbulb', () => setLevel('advanced')),
      ),
    ],
    button: () => [
      block('Web Link', 'web', 'button_web'),
      block('To Screen', 'switchScreens', 'button_nav'),
      block('Call', 'call', 'button_call'),
      block('Email', 'email', 'button_email'),
      block('SMS', 'sms', 'button_sms'),
      block('Instant Chat', iconIDs['chat-processing-outline'], 'button_chat', {recipient: Firebase.getUserID()}),
      ...onlyIf(isAdvanced, block('App Switcher', iconIDs['swap-horizontal'], 'button_app_switcher')),
      block('Share App', iconIDs['share-variant-outline'], 'button_share_app'),
      block('PDF', iconIDs['file-pdf'], 'button_pdf'),
    ],
    image: () => [
      entry('Take Photo', 'camera', () => onPickMedia('image', true)),
      entry('Upload', 'upload', () => onPickMedia('image')),
      ...onlyIf(offersAIPictures, entry('Vantilo AI', 'robot-happy-outline', callbacks.onGenerateImage)),
      block('From URL', 'link', 'image'),
    ],
    video: () => [
      block('YouTube', iconIDs.youtube, 'video_youtube'),
      block('Vimeo', iconIDs.vimeo, 'video_vimeo'),
      entry('Upload', 'upload', () => onPickMedia('video')),
      block('File URL', 'link', 'video'),
    ],
    advanced: () => [
      block('Accordion List', iconIDs['format-list-bulleted'], 'expandable_list'),
      block('Link List', 'link', 'link_list'),
      entry('Data Feed', 'table', callbacks.onAddDataFeed),
      entry('Embed HTML', 'code', callbacks.onAddHTML),
      {text: 'Help me!', width: '95%', isFilled: true, onPress: callbacks.onRequestHelp},
    ],
  }
  return (
    // The key makes each level open at its top.
    <ScrollView key={level} style={styles.scroller} contentContainerStyle={[styles.content, {paddingBottom}]}>
      <Text role="heading" aria-level={2} style={styles.heading}>
        {headings[level]}
      </Text>
      <View style={styles.entries}>
        {levels[level]().map(entry => (
          <EntryButton key={entry.text} width={level === 'image' || level === 'video' ? '45%' : '30%'} {...entry} />
        ))}
      </View>
      {level === 'top' && Database.userIsSuperAdmin() ? (
        <View style={styles.staff}>
          <Text>Only visible to super admins:</Text>
          <Button
            text="😎 Hacker Mode"
            color="black"
            small
            style={{width: '95%'}}
            textStyle={{color: '#03fc0f'}}
            onPress={callbacks.onEditAsText}
          />
        </View>
      ) : null}
    </ScrollView>
  )
}

/** A menu item. Most are outlined. */
const EntryButton = ({text, icon, width, isFilled, onPress}: Entry) => (
  <Touchable style={[styles.entry, {width}, isFilled && {backgroundColor: color}]} onPress={onPress}>
    {icon ? <Icon icon={icon} size={18} color={color} /> : null}
    <FitText style={[styles.text, isFilled && {color: 'white'}]}>{text}</FitText>
  </Touchable>
)

const color = Glob.get('vantiloColor')
const styles = StyleSheet.create({
  scroller: {width: '100%', flexGrow: 0},
  content: {width: Glob.get('dimensions').width, alignSelf: 'center'},
  // Leaves space for the sheet's close button.
  heading: {marginHorizontal: 40, marginBottom: 8, fontSize: 18, fontWeight: '600', textAlign: 'center'},
  entries: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center'},
  entry: {
    minHeight: 44,
    margin: 4,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: color,
    borderRadius: 22,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  text: {flexShrink: 1, fontSize: 14, color},
  staff: {marginTop: 30, alignItems: 'center'},
})
