import {ScrollView, StyleSheet, View} from 'react-native'
import {SafeAreaView} from 'react-native-safe-area-context'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import {fullName as nameOf} from '#/core/names'
import type {Navigation} from '#/core/routes'
import {scrollPaddingForBottomBar} from '#/device/scrollPadding'
import {isAppStoreReviewer} from '#/people/isAppStoreReviewer'
import {ProfileRow} from '#/people/ProfileRow'
import {RowsOfProfileAndMenu} from '#/people/RowsOfProfileAndMenu'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {FitText} from '#/ui/FitText'
import {HeaderAnimation} from '#/ui/HeaderAnimation'
import {useRead} from '#/ui/reading'
import {greetings, timeOfDay} from '#/ui/timeOfDay'
import {useNavigation} from '#/ui/useNavigation'
import {useScreenView} from '#/ui/useScreenView'
import {useClock} from '#/ui/useToday'
import {mayMakeApps} from './mayMakeApps'
import {SideMenuSpots} from './SideMenuSpots'

export type SideMenuPanelProps = {
  closeMenu: () => void
  /** Reloads the home screen. */
  checkRefresh: () => void
  appsJoined: string[]
  appsWithUnopenedNotifications: ReadonlySet<string>
  adminPrivileges: PrivilegeKey[] | false
}

const {width, height} = Glob.get('dimensions')
export const panelWidth = 0.85 * width

/** The content of the side menu: a greeting, the member's apps, and links to the profile and settings. */
export function SideMenuPanel({
  closeMenu,
  checkRefresh,
  appsJoined,
  appsWithUnopenedNotifications,
  adminPrivileges,
}: SideMenuPanelProps) {
  const navigation = useNavigation()
  const member = useRead(Database.fetchAllUserData, []).value ?? {}
  useScreenView('rootMenu')

  const closeAndPush: Navigation['push'] = (...route) => {
    closeMenu()
    navigation.push(...route)
  }
  const fullName = nameOf(member)
  const canMakeApps = mayMakeApps(Rex.getMetaApp(), adminPrivileges)
  const time = useClock(timeOfDay)
  const {greeting, sky} = greetings[time]

  return (
    <View style={[styles.panel, {backgroundColor: sky}]}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={scrollPaddingForBottomBar}
        contentContainerStyle={styles.content}
      >
        <HeaderAnimation
          time={time}
          width={panelWidth}
          onPress={() => Analytics.logEvent('touch_rootMenu_headerImage')}
        >
          <FitText style={[styles.greeting, time === 'morning' && styles.morningGreeting]}>
            {member.firstName ? `${greeting}, ${member.firstName}` : greeting}
          </FitText>
        </HeaderAnimation>
        <SideMenuSpots
          appsJoined={appsJoined}
          unreadIDs={appsWithUnopenedNotifications}
          fullName={fullName}
          canMakeApps={canMakeApps}
          closeAndPush={closeAndPush}
        />
      </ScrollView>
      <SafeAreaView edges={['bottom']} style={styles.rows}>
        <RowsOfProfileAndMenu screenName="rootMenu" fullName={fullName} canMakeApps={canMakeApps} open={closeAndPush} />
        <ProfileRow
          text="Profile & preferences"
          icon={{set: 'FontAwesome5', name: 'user-alt'}}
          event="touch_rootMenu_profilePreferences"
          onPress={() => closeAndPush('settings', {checkRefresh, userIsDemoAccount: isAppStoreReviewer()})}
        />
      </SafeAreaView>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: {flex: 1},
  content: {minHeight: height},
  greeting: {
    position: 'absolute',
    bottom: 0.006 * height,
    left: 15,
    right: 15,
    fontSize: 28,
    color: 'white',
  },
  morningGreeting: {color: '#002851', fontWeight: 'bold'},
  rows: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    paddingHorizontal: 15,
    paddingVertical: 5,
    backgroundColor: 'white',
    boxShadow: '0 -5px 3px rgba(0, 0, 0, 0.15)',
  },
})
