import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Confetti} from '#/ui/Confetti'
import {InputBox} from '#/ui/InputBox'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {SwitchOptions} from '#/ui/SwitchOptions'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useSavedText} from './useSavedText'

const emoji = Util.randomCelebratoryEmoji()
const {width, height} = Glob.get('dimensions')

const read = async () => {
  const [app, security] = await Promise.all([Database.fetchAppMetadata(), Database.fetchSecurityInfo()])
  return {isPublic: Boolean(app?.public), isLocked: Boolean(app?.locked), passcode: security?.lockedPasscode ?? ''}
}

/** Who may find the app, and who gets in. */
export function Publish({navigation}: ScreenProps<'publish'>) {
  const stored = useRead(read, [])
  useEffect(() => Analytics.logEvent('view_publish'), [])

  const [changed, setChanged] = useState<{isPublic?: boolean; isLocked?: boolean}>({})
  const {isPublic = false, isLocked = false} = {...stored.value, ...changed}
  const [passcode, changePasscode] = useSavedText(stored.value?.passcode ?? '', text =>
    save(Database.setSecurityInfo({lockedPasscode: text.toUpperCase()})),
  )
  const [hasConfetti, setHasConfetti] = useState(false)
  useEffect(() => {
    if (!hasConfetti) return
    const end = setTimeout(() => setHasConfetti(false), 5000)
    return () => clearTimeout(end)
  }, [hasConfetti])

  const publish = async (to: boolean) => {
    Analytics.logEvent(to ? 'touch_publish_publish' : 'touch_publish_unpublish')
    setChanged({...changed, isPublic: to})
    if (to) {
      Database.addTask('publishApp', 'done').catch(() => {})
      haptics.success()
      setHasConfetti(true)
    }
    const undo = () => {
      setChanged(now => ({...now, isPublic: !to}))
      setHasConfetti(false)
    }
    await save(Database.setAppMetadata({public: to}), {undo})
  }
  const lock = async (to: boolean) => {
    Analytics.logEvent(to ? 'touch_publish_lock' : 'touch_publish_unlock')
    setChanged({...changed, isLocked: to})
    await save(Database.setAppMetadata({locked: to}), {undo: () => setChanged(now => ({...now, isLocked: !to}))})
  }

  const platform = (!Glob.get('appIsVantilo') && Rex.getMetaApp()?.title) || 'Vantilo'
  const appName = Rex.getConfig()?.names?.full ?? ''
  const isSwitchedOff = Rex.getMetaApp()?.appCreation?.publishingDisabled && !Database.userIsSuperAdmin()
  // Whoever has just taken their app back can put it there again.
  if (isSwitchedOff && !isPublic && !stored.value?.isPublic) {
    return (
      <ScreenContainer navigation={navigation} title="Publishing & Privacy" wait={stored}>
        <Text style={styles.text}>{platform} publishes new apps itself at the moment. Please contact support.</Text>
      </ScreenContainer>
    )
  }
  return (
    <ScreenContainer
      navigation={navigation}
      title="Publishing & Privacy"
      wait={stored}
      footer={hasConfetti ? <Confetti count={200} origin={{x: width / 2, y: height}} /> : null}
    >
      <SectionHeading isFirst>{isPublic ? `Your app is live! ${emoji}` : 'Ready to go live?'}</SectionHeading>
      <Text style={styles.text}>
        {isPublic
          ? `Congrats! Your app is available for your whole community to join. Just tell your members to install ${platform} and then to join the Spot called "${appName}".`
          : `Publish your app within ${platform} by switching it to "Published". This will make it available for anyone to join. It's currently "Unpublished", so only you can access it (and anyone else who has already joined it).`}
      </Text>
      <View style={styles.choice}>
        <SwitchOptions
          label="Publishing"
          options={[
            {key: false, text: 'Unpublished'},
            {key: true, text: 'Published'},
          ]}
          selected={isPublic}
          onPress={to => void publish(to)}
        />
      </View>
      {isPublic ? (
        <>
          <Button text="Share your app" style={styles.share} onPress={() => navigation.push('shareApp')} />
          <SectionHeading>{lockTitle(isLocked, passcode)}</SectionHeading>
          <Text style={styles.text}>{lockText(isLocked, passcode, platform)}</Text>
          <View style={styles.choice}>
            <SwitchOptions
              label="Privacy"
              options={[
                {key: true, text: 'Private'},
                {key: false, text: 'Public'},
              ]}
              selected={isLocked}
              onPress={to => void lock(to)}
            />
          </View>
          {isLocked ? (
            <InputBox
              header="Passcode"
              placeholder="ABC123"
              description="You'll have to give this secret password to anyone who you want to be able to enter your app. You can change it at any time."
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

function lockTitle(isLocked: boolean, passcode: string) {
  if (!isLocked) return 'Your app is public'
  return passcode ? 'Your app is locked with a passcode' : 'Add a passcode'
}

function lockText(isLocked: boolean, passcode: string, platform: string) {
  if (!isLocked) {
    return `Anyone can access your app from within ${platform}, including visitors or people who are interested in checking out your organization.`
  }
  return passcode
    ? `No one can access your app unless they first enter the passcode "${passcode}"`
    : "Write a passcode to make sure random visitors can't access your app. Until you do, nobody new can join it."
}

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 22, color: '#444'},
  choice: {marginTop: 20, alignItems: 'center'},
  share: {marginTop: 24},
})
