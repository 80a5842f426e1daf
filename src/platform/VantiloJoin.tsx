import {useEffect, useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import type {AppMetadata} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {NavBar} from '#/ui/NavBar'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Entry = AppMetadata & {key: string}

const byName = (a: Entry, b: Entry) => ((a.name ?? '') < (b.name ?? '') ? -1 : 1)

/** The apps that anybody may join. */
export function VantiloJoin({navigation, route}: ScreenProps<'vantiloJoin'>) {
  const [apps, setApps] = useState<Entry[]>()
  const {fullName} = route?.params ?? {}

  useEffect(() => {
    Analytics.logEvent('view_vantiloJoin')
    Database.vantiloFetchAllAppsMetadata().then(all => {
      const entries = Object.entries(all ?? {}).map(([key, app]) => ({...app, key}))
      setApps(entries.filter(app => app.public && !app.hideInVantilo).sort(byName))
    })
  }, [])

  const joinApp = async (app: Entry) => {
    Analytics.logEvent('touch_vantiloJoin_selectApp', app)
    navigation.push(await Util.determineScreenWhenJoiningAppAsync(app.key, app), {fullName})
  }

  return (
    <View style={styles.screen}>
      <NavBar navigation={navigation} backgroundColor={Glob.get('primaryColor')} buttonColor="white" />
      <ScrollView contentContainerStyle={styles.content}>
        <Text style={[Style.get('headerText'), styles.title]}>Select your community</Text>
        <Text style={styles.subtitle}>or, go back and make a new one!</Text>
        {apps ? null : <ActivityIndicator size="large" color="white" style={{marginTop: 80}} />}
        {apps?.map(app => (
          <Touchable key={app.key} style={styles.app} onPress={() => joinApp(app)}>
            <Text style={styles.name}>{app.name}</Text>
          </Touchable>
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: Glob.get('primaryColor')},
  content: {padding: 25},
  title: {color: 'white'},
  subtitle: {color: 'white', fontSize: 16, marginBottom: 20},
  app: {backgroundColor: 'white', borderRadius: 15, padding: 16, marginBottom: 12},
  name: {fontSize: 18, color: Glob.get('primaryColor'), fontWeight: '500'},
})
