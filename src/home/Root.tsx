import {useEffect, useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, View} from 'react-native'
import type {Portal} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {NavBar} from '#/ui/NavBar'
import {NavBarButton} from '#/ui/NavBarButton'
import {openPortal} from '#/ui/openPortal'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

/** The home screen of a joined app. */
export function Root({navigation}: ScreenProps<'root'>) {
  const [portals, setPortals] = useState<Portal[]>()
  const {names, colors} = Rex.getConfig() ?? {}

  useEffect(() => {
    Analytics.logEvent('view_root')
    Database.getUserPortals().then(setPortals)
  }, [])

  return (
    <View style={[styles.screen, {backgroundColor: colors?.background}]}>
      <NavBar
        navigation={navigation}
        text={names?.full}
        LeftButton={<NavBarButton position="left" data={{icon: 'user'}} onPress={() => navigation.push('settings')} />}
      />
      <ScrollView contentContainerStyle={styles.grid}>
        {portals ? null : <ActivityIndicator size="large" color="#eee" />}
        {portals?.map(portal => (
          <Touchable key={portal.navName} style={styles.tile} onPress={() => openPortal(navigation, portal)}>
            <View style={[styles.circle, {backgroundColor: colors?.portal}]}>
              <Icon icon={portal.icon} iconURL={portal.iconURL} size={44} color={colors?.background} />
            </View>
            <Text style={styles.caption}>{portal.txtName?.toUpperCase()}</Text>
          </Touchable>
        ))}
      </ScrollView>
    </View>
  )
}

const {width, height} = Glob.get('dimensions')
const styles = StyleSheet.create({
  screen: {flex: 1},
  grid: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', paddingVertical: 30},
  tile: {width: width / 2, alignItems: 'center', marginBottom: 30},
  circle: {
    width: 0.278 * width,
    height: 0.154 * height,
    borderRadius: 0.179 * width,
    alignItems: 'center',
    justifyContent: 'center',
  },
  caption: {color: 'white', fontWeight: 'bold', marginTop: 8, textAlign: 'center', marginHorizontal: 8},
})
