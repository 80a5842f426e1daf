import {useEffect, useState} from 'react'
import {StyleSheet} from 'react-native'
import {fullName} from '#/core/names'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {Lottie} from '#/ui/Lottie'
import {Multiselect} from '#/ui/Multiselect'
import {useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {build} from '#build/build'
import picture from '#resources/animations/homeScreen.json'
import {HomeOfAccountType} from './HomeOfAccountType'

/**
 * Sets the default home screen of new members. It either follows the home screen of one member, or is set for each
 * account type.
 */
export function EditDefaultPortals() {
  const showDialog = useDialog()
  const storedConfig = useLive(show => Database.subscribeToDefaultPortalsConfig(show), [])
  const {trackOneHomeScreenForAllDefaults: isTracking = false, userToTrack} = storedConfig.value ?? {}
  const uid = Firebase.getUserID()
  const tracksOther = isTracking && userToTrack !== uid
  const {value: trackedMember} = useRead(
    async () => (tracksOther && userToTrack ? Database.fetchUserBasicProfileInfoByID(userToTrack) : null),
    [tracksOther, userToTrack],
  )
  const [editsAccountTypes, setEditsAccountTypes] = useState(false)

  useScreenView('editDefaultPortals', {tutorialTask: 'editDefaultPortals'})
  // Older apps store only the default screens of each account type. This adds the missing account type records.
  useEffect(() => {
    Database.setAccountTypesIfLegacyDb().catch(() => {})
  }, [])

  const setTracking = async (isOn: boolean) => {
    Analytics.logEvent(
      isOn ? 'touch_editDefaultPortals_setTrackOwnHomeScreenOn' : 'touch_editDefaultPortals_setTrackOwnHomeScreenOff',
    )
    const config = {...storedConfig.value, trackOneHomeScreenForAllDefaults: isOn, ...(isOn && {userToTrack: uid})}
    const isSaved = await save(
      Promise.all([Database.setDefaultPortalsConfig(config), isOn && Database.setOwnHomeAsDefault()]),
    )
    if (!isOn || !isSaved) return
    // Marks this step of the creator's tutorial as done.
    Database.addTask('editDefaultPortals', 'done').catch(() => {})
    showDialog({
      title: 'Default portals updated 👍',
      message: 'Any new member who joins will start with your personal home screen arrangement as their default.',
    })
  }

  const showsChoice = Boolean(storedConfig.value) && !tracksOther
  const bar = {
    title: 'Home Screen Arrangement',
    help: {
      title: 'Configuring Default Portals',
      message:
        'On this screen, you can configure what your app will look like as soon as a new user signs up. This can look different for different account types.',
      url: build.helpVideos.defaultHomeScreens,
    },
  }
  if (editsAccountTypes) return <HomeOfAccountType bar={bar} />
  return (
    <ScreenContainer {...bar} wait={storedConfig}>
      <Lottie source={picture} autoPlay loop={false} style={styles.picture} />
      <SectionHeading style={styles.heading}>Configure what new members first see.</SectionHeading>
      <Text style={styles.text}>
        When a new member joins your app for the first time, they are given a default arrangement of portals on their
        home screen. After that, they can customize their home screen however they want.
      </Text>
      <Text style={styles.text}>
        To give your new members a nice experience, you can set exactly what you want them to first see by default:
      </Text>
      {tracksOther ? (
        <Text style={[styles.text, styles.tracked]}>
          This app is currently tracking {trackedMember?.firstName ? fullName(trackedMember) : 'someone else'}'s home
          screen as the default arrangement.
        </Text>
      ) : null}
      {showsChoice ? (
        <Multiselect
          radio
          items={[
            {
              key: 'mine',
              value: isTracking,
              text: 'Use my personal home screen arrangement as the default for all new members',
            },
            {
              key: 'types',
              value: !isTracking,
              text: 'Use a separate default home screen arrangement for each account type',
            },
          ]}
          onToggle={key => void setTracking(key === 'mine')}
        />
      ) : (
        <Button
          text="Use My Home Screen as Default"
          icon="customize"
          textStyle={styles.long}
          onPress={() => void setTracking(true)}
        />
      )}
      {showsChoice && isTracking ? null : (
        <Button
          text="Set by Account Type"
          icon="people"
          outline={!showsChoice}
          textStyle={styles.long}
          style={styles.byType}
          onPress={() => {
            void setTracking(false)
            setEditsAccountTypes(true)
          }}
        />
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  picture: {height: Glob.get('dimensions').height / 3},
  heading: {marginTop: 10},
  text: {fontSize: 16, lineHeight: 22, marginVertical: 7},
  tracked: {fontWeight: 'bold', textAlign: 'center'},
  long: {fontSize: 15},
  byType: {marginTop: 16},
})
