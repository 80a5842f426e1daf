import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Confetti} from '#/ui/Confetti'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {OnOff, SegmentedControl} from '#/ui/SegmentedControl'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useTimedOut} from '#/ui/useTimedOut'
import {editionIDs, standaloneBuilds} from '#builds/catalogue'
import {ownBuildTexts, publishTexts} from './publishTexts'
import {useAutosavedText} from './useAutosavedText'

const emoji = Util.randomCelebratoryEmoji()
const {width, height} = Glob.get('dimensions')

const read = async () => {
  const [app, security, isPublishingDisabled] = await Promise.all([
    Database.fetchAppMetadata(),
    Database.fetchSecurityInfo(),
    Database.fetchIsPublishingDisabled(editionIDs),
  ])
  return {
    isPublic: Boolean(app?.public),
    isLocked: Boolean(app?.locked),
    passcode: security?.lockedPasscode ?? '',
    isPublishingDisabled: isPublishingDisabled && !Database.userIsSuperAdmin(),
  }
}

/** Settings for who can join the app: whether others can find it, and whether they need a passcode. */
export function Publish({navigation}: ScreenProps<'publish'>) {
  const stored = useRead(read, [])

  const {isPublic = false, isLocked = false, isPublishingDisabled} = stored.value ?? {}
  const show = (changes: {isPublic: boolean} | {isLocked: boolean}) =>
    stored.setValue(previous => ({...previous, ...changes}))
  const [passcode, changePasscode] = useAutosavedText(stored.value?.passcode ?? '', text =>
    save(Database.setSecurityInfo({lockedPasscode: text.toUpperCase()})),
  )
  const [publishedAt, setPublishedAt] = useState(0)
  const isConfettiOver = useTimedOut(publishedAt, 5000)

  const publish = async (newValue: boolean) => {
    Analytics.logEvent(newValue ? 'touch_publish_publish' : 'touch_publish_unpublish')
    show({isPublic: newValue})
    if (newValue) {
      haptics.success()
      setPublishedAt(Date.now())
    }
    const undo = () => {
      show({isPublic: !newValue})
      setPublishedAt(0)
      // The platform's staff may have switched off publishing meanwhile.
      void stored.refetchSilently()
    }
    const isStored = await save(Database.setAppMetadata({public: newValue}), {undo})
    if (newValue && isStored) Database.addTask('publishApp', 'done').catch(() => {})
  }
  const platform = (!Glob.get('appIsVantilo') && Rex.getMetaApp()?.title) || 'Vantilo'
  const confirmUnpublishing = () =>
    Util.alert('Unpublish your app?', `${platform} publishes apps itself at the moment: you can't publish it again.`, [
      {text: 'Cancel', style: 'cancel'},
      {text: 'Unpublish', onPress: () => void publish(false)},
    ])
  const lock = async (newValue: boolean) => {
    Analytics.logEvent(newValue ? 'touch_publish_lock' : 'touch_publish_unlock')
    show({isLocked: newValue})
    await save(Database.setAppMetadata({locked: newValue}), {undo: () => void stored.refetchSilently()})
  }

  const appName = Rex.getConfig()?.names?.full ?? ''
  if (isPublishingDisabled && !isPublic) {
    return (
      <ScreenContainer title="Publishing & Privacy" wait={stored}>
        <Text style={styles.text}>{platform} publishes new apps itself at the moment. Please contact support.</Text>
      </ScreenContainer>
    )
  }
  const state = {isPublic, isLocked, passcode, platform, appName}
  const ownBuild = standaloneBuilds.find(({databaseAppID}) => databaseAppID === School.getDatabaseAppID())
  const texts = ownBuild ? ownBuildTexts(ownBuild.name, state) : publishTexts(state)
  return (
    <ScreenContainer
      title="Publishing & Privacy"
      wait={stored}
      footer={publishedAt && !isConfettiOver ? <Confetti origin={{x: width / 2, y: height}} /> : null}
    >
      <SectionHeading isFirst>{texts.isLive ? `Your app is live! ${emoji}` : 'Ready to go live?'}</SectionHeading>
      <Text style={styles.text}>{texts.intro}</Text>
      <View style={styles.choice}>
        <OnOff
          label="Publishing"
          off="Unpublished"
          on="Published"
          isOn={isPublic}
          onChange={newValue => (isPublishingDisabled && !newValue ? confirmUnpublishing() : void publish(newValue))}
        />
      </View>
      {isPublic ? (
        <>
          <Button text="Share your app" style={styles.share} onPress={() => navigation.push('shareApp')} />
          <SectionHeading>{texts.accessTitle}</SectionHeading>
          <Text style={styles.text}>{texts.accessText}</Text>
          <View style={styles.choice}>
            <SegmentedControl
              label="Privacy"
              options={[
                {key: true, text: 'Private'},
                {key: false, text: 'Public'},
              ]}
              selected={isLocked}
              onPress={newValue => void lock(newValue)}
            />
          </View>
          {isLocked ? (
            <InputBox
              header="Passcode"
              placeholder="ABC123"
              description={texts.passcodePurpose}
              isCode
              value={passcode}
              onChangeText={changePasscode}
            />
          ) : null}
        </>
      ) : null}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 22, color: palette.textBody},
  choice: {marginTop: 20, alignItems: 'center'},
  share: {marginTop: 24},
})
