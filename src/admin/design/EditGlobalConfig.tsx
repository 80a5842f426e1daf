import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {GlobalConfig} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import type {PhoneQuestion} from '#/data/accountFields'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {FieldHeading, HeadingColorContext} from '#/ui/FieldHeading'
import {HelpText} from '#/ui/HelpText'
import {Lottie} from '#/ui/Lottie'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useScreenView} from '#/ui/useScreenView'
import {build} from '#build/build'
import picture from '#resources/animations/designSettings.json'
import {NotSetUp} from '../NotSetUp'
import {DesignSettings} from './DesignSettings'
import {JoiningSettings} from './JoiningSettings'
import {editedSettings, mergeSettings, withNickname} from './mergeSettings'
import {type AppStoreLinks, StaffSettings} from './StaffSettings'

const title = 'App Settings & Design'

const defaultLinks = Glob.get('vantiloAppStoreLinks')

/** Stores the links to both app stores, since invitations contain both. Missing ones get the default. */
async function storeLinks(changed: AppStoreLinks) {
  const {appLinks} = await Database.fetchAppStoreInfo()
  await Database.setAppStoreLinks({...defaultLinks, ...appLinks, ...changed})
}

/** Settings that affect the whole app. They are stored when the admin presses "Save Changes". */
export function EditGlobalConfig({navigation}: ScreenProps<'editGlobalConfig'>) {
  const showDialog = useDialog()
  const [changes, setChanges] = useState<GlobalConfig>({})
  const config = editedSettings(changes, Rex.getConfig() ?? {})
  const change = (newChanges: GlobalConfig) => setChanges(previous => mergeSettings(previous, newChanges))

  const storedPhoneQuestion = useRead(() => Database.fetchPhoneQuestion(), [])
  const [newPhoneQuestion, setNewPhoneQuestion] = useState<PhoneQuestion>()

  const storeInfo = useRead(() => Database.fetchAppStoreInfo(), [])
  const [newLinks, setNewLinks] = useState<AppStoreLinks>()
  const links = {...defaultLinks, ...storeInfo.value?.appLinks, ...newLinks}

  const [isRestarting, setIsRestarting] = useState(false)
  const isStaff = Database.userIsSuperAdmin()
  const isChanged = Object.keys(changes).length > 0 || newPhoneQuestion !== undefined || newLinks !== undefined
  useAskBeforeLeaving(isChanged)

  useScreenView('editGlobalConfig', {tutorialTask: 'viewAppDesign'})

  const store = async () => {
    const completeConfig = withNickname(config, Rex.getConfig() ?? {})
    // Only if the name itself was changed here: a colleague may have renamed the app since this screen was opened.
    const name = changes.names?.full && completeConfig.names?.full
    await Promise.all([
      Database.setGlobalConfig(completeConfig),
      newPhoneQuestion && Database.setPhoneQuestion(newPhoneQuestion),
      name && Database.setAppMetadata({name}),
      newLinks && storeLinks(newLinks),
    ])
  }
  const submit = () => {
    haptics.success()
    Analytics.logEvent('touch_editGlobalConfig_submit', config)
    const saving = save(store(), {undo: () => showDialog(null)})
    // Waits until the changes are stored before it restarts the program, since a restart would cancel the requests.
    const restart = async () => {
      setIsRestarting(true)
      if (await saving) Util.reloadApp()
      else setIsRestarting(false)
    }
    showDialog({
      title: 'App settings updated 👍',
      confirm: {text: 'Reload App', onPress: () => void restart()},
      disableOutsideTouch: true,
    })
  }

  const {colors} = config
  if (!colors || !('navbar' in colors && 'primary' in colors)) {
    return (
      <ScreenContainer title={title}>
        <NotSetUp missing="It looks like you don't yet have the ability to update the overall app design & settings." />
      </ScreenContainer>
    )
  }
  const barText = colors.navbarText ?? '#ffffff'
  return (
    <ScreenContainer
      title={title}
      backgroundColor={colors.navbar}
      buttonColor={barText}
      help={{
        title,
        message: 'On this screen, you can make high-level changes that will affect your entire app.',
        url: build.helpVideos.appDesign,
      }}
      wait={{isLoading: isRestarting, refetch: async () => {}}}
    >
      <HeadingColorContext value={colors.text}>
        <Lottie source={picture} autoPlay loop={false} speed={0.2} style={styles.picture} />
        <FieldHeading text="⚠️ Heads up!" />
        <Text style={styles.warning}>
          Changing these values will affect your entire app. If you're confused about any of this, please don't hesitate
          to reach out for help:
        </Text>
        <Button text="Help Me" small onPress={() => navigation.push('help')} />
        <HelpText text="Make sure to save your changes by pressing the button at the very bottom of the screen." />
        <DesignSettings config={config} onChange={change} />
        <JoiningSettings
          config={config}
          onChange={change}
          phoneQuestion={newPhoneQuestion ?? storedPhoneQuestion.value}
          onChangePhoneQuestion={setNewPhoneQuestion}
        />
        <Button text="Save Changes" style={styles.save} onPress={submit} />
        {isStaff ? (
          <StaffSettings
            config={config}
            onChange={change}
            links={links}
            onChangeLinks={newChanges => setNewLinks({...newLinks, ...newChanges})}
          />
        ) : null}
      </HeadingColorContext>
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  picture: {height: Glob.get('dimensions').height / 2},
  warning: {marginVertical: 10, fontSize: 16, lineHeight: 22, fontWeight: 'bold'},
  save: {marginTop: 40},
})
