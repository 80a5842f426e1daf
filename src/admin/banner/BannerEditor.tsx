import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {EditableBanner} from '#/blocks/EditableBanner'
import {withUploadedURL} from '#/blocks/files'
import type {Banner} from '#/core/records'
import {capitalize} from '#/core/text'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {Dropdown} from '#/ui/Dropdown'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {KeyboardToolbar} from '#/ui/KeyboardToolbar'
import {palette} from '#/ui/palette'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {OnOff} from '#/ui/SegmentedControl'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {saveAfterUpload} from '#/ui/uploads'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {build} from '#build/build'
import {type BannerType, buttonColors, withColor, withType} from './bannerColors'
import {editedBanner, staffBanners} from './editedBanner'
import {SavedBanner} from './SavedBanner'

const types = Object.keys(buttonColors).map(type => ({value: type as BannerType, text: capitalize(type)}))

type Props = {
  stored: Banner
  mayNotifyAll: boolean
  onSaved?: () => void
}

/** Edits the banner on the home screen. Changes are stored when the admin taps "Save". */
export function BannerEditor({stored, mayNotifyAll, onSaved}: Props) {
  const [initialBanner] = useState(() => editedBanner(stored))
  const [banner, setBanner] = useState(initialBanner)
  const [isSaved, setIsSaved] = useState(false)
  const [showsColorPicker, setShowsColorPicker] = useState(false)
  const [tools, setTools] = useState<ReactNode[]>([])
  /**
   * The `key` of the banner's text editors. Changing it creates them again, which is needed when the whole banner is
   * replaced.
   */
  const [generation, setGeneration] = useState(0)
  const isActive = banner.active === 'yes'
  useAskBeforeLeaving(banner !== initialBanner && !isSaved)

  const saveBanner = async () => {
    if (isActive && !banner.showButton && !banner.text?.trim()) {
      return Util.alert('Your banner is empty', 'Please write what everyone should read, or turn the banner off.')
    }
    haptics.success()
    Analytics.logEvent('touch_setBannerMessage_set', banner)
    setIsSaved(true)
    // The banner's button may open a PDF that is still uploading. Other devices can't open the local file, so only the
    // PDF's permanent URL is stored, after the upload.
    const {mediaToUpload, ...buttonItem} = withUploadedURL(banner.buttonItem)
    const storeURL = Database.bannerURLSetter()
    const backgroundColor = banner.backgroundColor ?? null
    const saving = Database.setHomescreenBanner({...banner, buttonItem, backgroundColor}, stored)
    if (!(await save(saving, {undo: () => setIsSaved(false)}))) return
    // A colleague may have switched the banner on or off meanwhile.
    const active = (await Database.getHomescreenBanner().catch(() => null))?.active
    if (active) setBanner(current => ({...current, active}))
    if (mediaToUpload) void saveAfterUpload(mediaToUpload, storeURL)
    // Marks this step of the creator's tutorial as done.
    Database.addTask('setBannerMessage', 'done').catch(() => {})
    onSaved?.()
  }

  if (isSaved) return <SavedBanner banner={banner} mayNotifyAll={mayNotifyAll} />
  return (
    <ScreenContainer
      title="Banner Message"
      help={{
        title: 'Banner Message',
        message: "Here, you can set a banner message that shows up at the top of everyone's home screen.",
        url: build.helpVideos.bannerMessage,
      }}
      footer={<KeyboardToolbar components={tools} />}
    >
      <HelpText text="When turned on, this banner is displayed on the home screen of every user." />
      <View style={styles.choice}>
        <OnOff
          label="Banner message"
          isOn={isActive}
          onChange={isOn => setBanner({...banner, active: isOn ? 'yes' : 'no'})}
        />
      </View>
      {isActive ? (
        <>
          <SectionHeading>Banner Message</SectionHeading>
          <Text style={styles.hint}>Touch the text{banner.showButton ? ' or button' : ''} below to edit</Text>
          <View style={[styles.banner, {backgroundColor: Rex.getConfig()?.colors?.background}]}>
            <EditableBanner key={generation} banner={banner} onChange={setBanner} showTools={setTools} />
          </View>
          <SectionHeading>Button</SectionHeading>
          <Checkbox
            text="Include an action button"
            checked={banner.showButton}
            onChange={showButton => setBanner({...banner, showButton})}
          />
          {showsColorPicker ? (
            <InputBox
              header="Banner Color"
              colorPicker
              value={banner.backgroundColor}
              onChangeText={color => setBanner(current => withColor(current, color))}
            />
          ) : (
            <>
              <Dropdown
                header="Banner Color"
                items={types}
                value={banner.type as BannerType}
                onSelect={type => setBanner(withType(banner, type))}
              />
              <TouchableLink
                type="button"
                text="Show more colors"
                textStyle={styles.more}
                onPress={() => setShowsColorPicker(true)}
              />
            </>
          )}
        </>
      ) : null}
      <Button text="Save" style={styles.save} onPress={saveBanner} />
      {Database.userIsSuperAdmin()
        ? Object.entries(staffBanners).map(([name, template]) => (
            <TouchableLink
              key={name}
              type="button"
              text={`🕶️ Super Admin: ${name}`}
              textStyle={styles.staff}
              onPress={() => {
                setBanner(template)
                setGeneration(generation + 1)
              }}
            />
          ))
        : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  choice: {marginTop: 20, alignItems: 'center'},
  hint: {fontSize: 16, color: palette.textMuted},
  // As wide as the screen, on the app's background colour, like on the home screen.
  banner: {width: Glob.get('dimensions').width, marginTop: 16, marginLeft: -16},
  more: {marginTop: 14, fontSize: 16},
  save: {marginTop: 40},
  staff: {marginTop: 20, fontSize: 16, textAlign: 'center'},
})
