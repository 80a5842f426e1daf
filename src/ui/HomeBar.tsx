import {StatusBar} from 'expo-status-bar'
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {Child} from '#/core/partnerRecords'
import type {ReloadPortals} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {build} from '#build/build'
import {useDialog} from './AlertModal'
import {Bar, type BarLook, BarSlot} from './Bar'
import {BarTitle} from './BarTitle'
import {largeBarIconSize} from './barSizes'
import {homeBarSlotKind} from './homeBarSlotKind'
import {Icon} from './icons/Icon'
import {NotificationPulse, notificationHintProps} from './NotificationPulse'
import {PersonAvatar} from './PersonAvatar'
import {Picture} from './Picture'
import {blackOrWhiteOn} from './readable'
import {Skeleton} from './Skeleton'
import {Touchable} from './Touchable'
import {useAppPictureURL} from './useAppPictureURL'
import {useNavigation} from './useNavigation'

export type HomeBarProps = {
  /** Opens the side menu. */
  onPressBackButton?: () => void
  /** Refreshes the home screen. */
  checkRefresh?: () => void
  /** Reloads the app's list of screens. */
  onUpdatePortal?: ReloadPortals
  adminPrivileges?: PrivilegeKey[] | false
  /** Shows the app to an admin as members without privileges see it. */
  turnOffAdminPrivileges?: () => void
  unopenedNotification?: boolean
  unopenedNotificationInAnotherJoinedApp?: boolean
  unopenedTutorialTask?: boolean
  hideUnopenedTutorialTask?: () => void
  /** The member's children at a connected school. */
  wfChildren?: Child[]
  wfChildrenLoading?: boolean
  /** Why the school service returned no children to a parent, and what the parent can do. */
  wfRefusal?: string
  onChildDropdownToggle?: (open: boolean) => void
  RightButton?: ReactNode
}

type Props = HomeBarProps & BarLook & {customizing: boolean}

export function HomeBar({text, color, barColor, RightButton, ...props}: Props) {
  // An app may show an image instead of its name.
  const picture = useAppPictureURL('navbar')
  return (
    <Bar barColor={barColor}>
      <StatusBar style={blackOrWhiteOn(barColor) === 'white' ? 'light' : 'dark'} />
      <View style={[styles.group, isOtherAppOpen() && styles.threeButtons]}>
        {props.customizing ? null : <MemberButtons {...props} color={color} />}
      </View>
      {picture ? (
        <Picture source={{uri: picture}} alt={text} resizeMode="contain" style={styles.picture} />
      ) : (
        <BarTitle text={text} color={color} />
      )}
      <View style={[styles.group, isOtherAppOpen() && styles.besideThreeButtons]}>
        <BarSlot>
          <AdminOrChildrenButton {...props} color={color} />
        </BarSlot>
        <BarSlot>{RightButton}</BarSlot>
      </View>
    </Bar>
  )
}

/**
 * Whether the build of one organisation shows an app other than the organisation's. Such a build has no menu of apps,
 * so the bar gets a button that leads back to the organisation's app.
 */
const isOtherAppOpen = () => Util.appIsStandalone() && !School.isAppInOwnBuild()

type PartProps = Omit<Props, 'text' | 'barColor' | 'RightButton'>

function MemberButtons({onPressBackButton, checkRefresh, onUpdatePortal, adminPrivileges, ...props}: PartProps) {
  const navigation = useNavigation()
  const {color, unopenedNotification, unopenedNotificationInAnotherJoinedApp} = props
  return (
    <>
      {isOtherAppOpen() ? (
        <HomeButton
          label={`Back to ${build.name}`}
          set="Ionicons"
          name="chevron-back"
          color={color}
          onPress={() => navigation.push('vantiloJoin', {navigateToApp: {key: build.databaseAppID}})}
        />
      ) : null}
      {Util.appIsStandalone() ? (
        <HomeButton
          label="Profile"
          set="Ionicons"
          name="person"
          color={color}
          // No screen reads `type` at present.
          onPress={() => navigation.push('settings', {type: 'down', checkRefresh})}
        />
      ) : (
        <HomeButton
          label="Menu"
          set="Ionicons"
          name="menu"
          color={color}
          hasNews={unopenedNotificationInAnotherJoinedApp}
          onPress={onPressBackButton}
        />
      )}
      <HomeButton
        label="Messages"
        set="MaterialCommunityIcons"
        name="chat"
        color={color}
        hasNews={unopenedNotification}
        onPress={() => navigation.push('notifications', {type: 'down', adminPrivileges, checkRefresh, onUpdatePortal})}
      />
    </>
  )
}

/** The button for the admin menu or for a parent's children. */
function AdminOrChildrenButton({color, ...props}: PartProps) {
  const navigation = useNavigation()
  const {adminPrivileges, checkRefresh, onUpdatePortal, turnOffAdminPrivileges, hideUnopenedTutorialTask} = props

  switch (homeBarSlotKind(props)) {
    case 'admin':
      return (
        <HomeButton
          label="Admin"
          set="MaterialCommunityIcons"
          name="lightning-bolt"
          color={color}
          hasNews={props.unopenedTutorialTask}
          onPress={() => {
            hideUnopenedTutorialTask?.()
            navigation.push('admin', {
              type: 'down',
              checkRefresh,
              onUpdatePortal,
              adminPrivileges: adminPrivileges || [],
              turnOffAdminPrivileges,
            })
          }}
        />
      )
    case 'loading':
      return (
        <View style={styles.children}>
          <Skeleton
            width={largeBarIconSize}
            height={largeBarIconSize}
            from="rgba(255, 255, 255, 0.3)"
            to="rgba(255, 255, 255, 0.1)"
          />
        </View>
      )
    case 'children':
      return <ChildrenButton {...props} color={color} />
    default:
      return null
  }
}

/** Opens the only child's screen, or a list of several children. Without any, explains why there are none. */
function ChildrenButton({wfChildren = [], wfRefusal, onChildDropdownToggle, color}: PartProps) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const [first, second] = wfChildren
  if (!first) {
    return (
      <HomeButton
        label="My children"
        set="MaterialIcons"
        name="child-care"
        color={color}
        onPress={() => showDialog({title: 'My children', message: wfRefusal, confirm: {text: 'OK'}})}
      />
    )
  }
  if (!second) {
    return (
      <Touchable
        style={styles.children}
        accessibilityLabel={first.first_name}
        onPress={() => navigation.push('wfChildDashboard', {child: first})}
      >
        <PersonAvatar person={first} size={largeBarIconSize} />
      </Touchable>
    )
  }
  return (
    <Touchable
      style={[styles.children, styles.several]}
      accessibilityLabel="My children"
      onPress={() => onChildDropdownToggle?.(true)}
    >
      <PersonAvatar person={first} size={0.8 * largeBarIconSize} />
      <PersonAvatar person={second} size={0.8 * largeBarIconSize} style={{marginLeft: -0.5 * largeBarIconSize}} />
    </Touchable>
  )
}

type HomeButtonProps = {
  label: string
  set: string
  name: string
  color: string
  hasNews?: boolean
  onPress?: () => void
}

const HomeButton = ({label, set, name, color, hasNews, onPress}: HomeButtonProps) => (
  <Touchable
    style={styles.button}
    accessibilityLabel={label}
    {...(hasNews && notificationHintProps(`${label}-news`))}
    onPress={onPress}
  >
    <Icon set={set} name={name} size={largeBarIconSize} color={color} />
    {hasNews ? <NotificationPulse id={`${label}-news`} size={40} offset={15} /> : null}
  </Touchable>
)

const styles = StyleSheet.create({
  group: {flex: 1, height: '100%', flexDirection: 'row', justifyContent: 'space-evenly'},
  threeButtons: {flex: 1.5},
  // Keeps these two buttons as wide as usual, although there are three on the other side. The title shrinks instead.
  besideThreeButtons: {flex: 1.12},
  button: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  picture: {width: '58%', height: 0.05 * Glob.get('dimensions').height, marginHorizontal: 5},
  children: {height: '100%', marginRight: 10, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end'},
  // Two photos are wider than one. With the margin of a single photo, they would come too close to a long title.
  several: {marginRight: 5},
})
