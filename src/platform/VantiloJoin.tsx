import {useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import type {AppMetadata} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {tryAgain} from '#/core/tryAgain'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {AppButton} from '#/ui/AppButton'
import {Button} from '#/ui/Button'
import {NavBar} from '#/ui/NavBar'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {startVisit} from './startVisit'

type Entry = AppMetadata & {key: string}

const byName = (a: Entry, b: Entry) => ((a.name ?? '') < (b.name ?? '') ? -1 : 1)

/** The apps that anybody may join, and the passage from one app to another. */
export function VantiloJoin({navigation, route}: ScreenProps<'vantiloJoin'>) {
  const [apps, setApps] = useState<Entry[]>()
  const {fullName, navigatedFromProfile, navigateToApp} = route?.params ?? {}

  // Ends before the screen below draws itself again, with that app's colours.
  const [visit] = useState(startVisit)
  useEffect(() => navigation.addListener('beforeRemove', visit.end), [navigation, visit])

  const join = async (app: Entry) => {
    const screen = await Util.determineScreenWhenJoiningAppAsync(app.key, app)
    // Who went back meanwhile stays there.
    if (visit.isOver) visit.end()
    else navigation.push(screen, {fullName})
  }

  const open = useEffectEvent(async () => {
    Analytics.logEvent('view_vantiloJoin')
    if (navigateToApp) return join(navigateToApp)
    const all = await tryAgain(Database.vantiloFetchAllAppsMetadata)
    const entries = Object.entries(all ?? {}).map(([key, app]) => ({...app, key}))
    setApps(entries.filter(app => app.public && !app.hideInVantilo).sort(byName))
  })
  useEffect(() => void open(), [])

  return (
    <View style={styles.screen}>
      <NavBar navigation={navigation} backgroundColor={Glob.get('primaryColor')} buttonColor="white" />
      {navigateToApp ? (
        <View style={styles.header}>
          <Text style={[Style.get('headerText'), styles.title]}>Switching apps...</Text>
          <Button text="Done" style={styles.done} textStyle={styles.doneText} onPress={() => navigation.goBack()} />
        </View>
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          <View style={styles.header}>
            <Text style={[Style.get('headerText'), styles.title]}>
              {navigatedFromProfile ? 'Drop into another community' : 'Select your community'}
            </Text>
            <Text style={styles.subtitle}>or, go back and make a new one!</Text>
          </View>
          {apps ? null : <ActivityIndicator size="large" color="white" style={{marginTop: 80}} />}
          {apps?.map(app => (
            <AppButton
              key={app.key}
              app={app}
              onPress={() => {
                Analytics.logEvent('touch_vantiloJoin_selectApp', app)
                void join(app)
              }}
            />
          ))}
        </ScrollView>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: Glob.get('primaryColor')},
  content: {paddingBottom: 25},
  header: {marginHorizontal: 25, marginTop: 20},
  title: {color: 'white'},
  subtitle: {color: 'white', fontSize: 16, marginBottom: 20},
  done: {marginTop: 0.65 * Glob.get('dimensions').height, backgroundColor: 'white'},
  doneText: {fontWeight: 'bold', color: Glob.get('primaryColor')},
})
