import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {AppMetadata} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {AppButton} from '#/ui/AppButton'
import {Button} from '#/ui/Button'
import {NavBar} from '#/ui/NavBar'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {startVisit} from './startVisit'

type Entry = AppMetadata & {key: string}

const byName = (a: Entry, b: Entry) => ((a.name ?? '') < (b.name ?? '') ? -1 : 1)

async function readDirectory() {
  const all = await Database.vantiloFetchAllAppsMetadata()
  const entries = Object.entries(all ?? {}).map(([key, app]) => ({...app, key}))
  return entries.filter(app => app.public && !app.hideInVantilo).sort(byName)
}

/** The apps that anybody may join, and the passage from one app to another. */
export function VantiloJoin({navigation, route}: ScreenProps<'vantiloJoin'>) {
  const {fullName, navigatedFromProfile, navigateToApp} = route?.params ?? {}
  const directory = useRead(async () => (navigateToApp ? [] : readDirectory()), [navigateToApp])

  // Ends before the screen below draws itself again, with that app's colours.
  const [visit] = useState(startVisit)
  useEffect(() => navigation.addListener('beforeRemove', visit.end), [navigation, visit])

  const join = async (app: Entry) => {
    const screen = await save(Util.determineScreenWhenJoiningAppAsync(app.key, app), {
      sentence: "We couldn't open that app. Please try again.",
    })
    // Who went back meanwhile stays there.
    if (visit.isOver) visit.end()
    else if (screen) navigation.push(screen, {fullName})
  }

  const opened = useEffectEvent(() => {
    Analytics.logEvent('view_vantiloJoin')
    if (navigateToApp) void join(navigateToApp)
  })
  useEffect(() => opened(), [])

  return (
    <ScreenContainer
      navbar={<NavBar navigation={navigation} backgroundColor={Glob.get('primaryColor')} buttonColor="white" />}
      outerStyle={styles.screen}
      style={styles.body}
      wait={directory}
      header={
        <View style={styles.header}>
          <Text style={[Style.get('headerText'), styles.title]}>{titleFor(navigateToApp, navigatedFromProfile)}</Text>
          {navigateToApp ? null : <Text style={styles.subtitle}>or, go back and make a new one!</Text>}
        </View>
      }
    >
      {navigateToApp ? (
        <Button text="Done" style={styles.done} textStyle={styles.doneText} onPress={() => navigation.goBack()} />
      ) : null}
      {directory.value?.map(app => (
        <AppButton
          key={app.key}
          app={app}
          onPress={() => {
            Analytics.logEvent('touch_vantiloJoin_selectApp', app)
            void join(app)
          }}
        />
      ))}
    </ScreenContainer>
  )
}

function titleFor(navigateToApp?: Entry, navigatedFromProfile?: boolean) {
  if (navigateToApp) return 'Switching apps...'
  return navigatedFromProfile ? 'Drop into another community' : 'Select your community'
}

const styles = StyleSheet.create({
  screen: {backgroundColor: Glob.get('primaryColor')},
  body: {paddingTop: 0, paddingHorizontal: 0},
  header: {marginHorizontal: 25, marginTop: 20},
  title: {color: 'white'},
  subtitle: {color: 'white', fontSize: 16, marginBottom: 20},
  done: {marginTop: 0.65 * Glob.get('dimensions').height, backgroundColor: 'white'},
  doneText: {fontWeight: 'bold', color: Glob.get('primaryColor')},
})
