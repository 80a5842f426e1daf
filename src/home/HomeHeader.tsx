import {CommonActions, useIsFocused} from '@react-navigation/native'
import {type ReactNode, useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {Member} from '#/core/records'
import type {ReloadPortals} from '#/core/routes'
import {useOwnChildren} from '#/people/useOwnChildren'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {ChildDropdown} from '#/ui/ChildDropdown'
import {NavBar} from '#/ui/NavBar'
import {useNavigation} from '#/ui/useNavigation'
import {SideMenu} from './sideMenu/SideMenu'
import {useUpdateJoinedApps} from './useUpdateJoinedApps'

type Props = {
  member?: Member
  isEditing: boolean
  privileges: PrivilegeKey[]
  /** Shows the app as members without privileges see it. */
  turnOffAdminPrivileges: () => void
  /** Reloads the home screen. */
  checkRefresh: () => void
  onUpdatePortal: ReloadPortals
  RightButton: ReactNode
  /** Marks the "Admin" button as the next one to tap in the tutorial. */
  unopenedTutorialTask: boolean
  hideUnopenedTutorialTask: () => void
}

/** The bar of the home screen, with the side menu and the list of the member's children. */
export function HomeHeader({member, isEditing, privileges, ...props}: Props) {
  const navigation = useNavigation()
  const [isMenuOpen, setIsMenuOpen] = useState(false)
  const [isChildListOpen, setIsChildListOpen] = useState(false)
  const {appsJoined, appsWithUnopenedNotifications} = useUpdateJoinedApps(member)
  const children = useOwnChildren(member, useIsFocused())

  const currentAppID = School.getDatabaseAppID()
  const adminPrivileges = privileges.length > 0 && privileges

  // An inbox that was opened before the privileges were loaded gets them now.
  useEffect(() => {
    const inbox = navigation.getState().routes.find(({name}) => name === 'notifications')
    if (inbox) navigation.dispatch({...CommonActions.setParams({adminPrivileges}), source: inbox.key})
  }, [navigation, adminPrivileges])

  return (
    <>
      <View style={styles.bar}>
        <NavBar
          {...props}
          {...children}
          screenType={isEditing ? 'rootCustomize' : 'root'}
          text={isEditing ? 'Customize' : Rex.getConfig()?.names?.full}
          adminPrivileges={adminPrivileges}
          unopenedNotification={appsWithUnopenedNotifications.has(currentAppID)}
          unopenedNotificationInAnotherJoinedApp={[...appsWithUnopenedNotifications].some(
            appID => appID !== currentAppID,
          )}
          // The home screen has a menu button instead of a back button.
          onPressBackButton={() => setIsMenuOpen(true)}
          onChildDropdownToggle={setIsChildListOpen}
        />
      </View>
      <ChildDropdown
        visible={isChildListOpen}
        wfChildren={children.wfChildren}
        onClose={() => setIsChildListOpen(false)}
        onSelectChild={child => navigation.push('wfChildDashboard', {child})}
      />
      <SideMenu
        visible={isMenuOpen}
        onClose={() => setIsMenuOpen(false)}
        checkRefresh={props.checkRefresh}
        appsJoined={appsJoined}
        appsWithUnopenedNotifications={appsWithUnopenedNotifications}
        adminPrivileges={adminPrivileges}
      />
    </>
  )
}

const styles = StyleSheet.create({
  // Above the tiles, because new messages slide out of the bar and cover them.
  bar: {width: '100%', zIndex: 10},
})
