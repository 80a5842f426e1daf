import {type ComponentProps, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {School} from '#/services/School'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {type JoinedApp, listApps, toolsForAppCount} from './joinedApps'
import {SideMenuApp} from './SideMenuApp'
import {SideMenuNewSpots} from './SideMenuNewSpots'

type Props = ComponentProps<typeof SideMenuNewSpots> & {unreadIDs: ReadonlySet<string>}

/** The apps that the member has joined. A tap opens an app, or removes it from the list in removal mode. */
export function SideMenuSpots({appsJoined, unreadIDs, fullName, canMakeApps, closeAndPush}: Props) {
  const showDialog = useDialog()
  const reading = useRead(() => Database.fetchAppsMetadata(appsJoined), [appsJoined])
  // Keeps the old list while it is reloading, for example after an app was removed.
  const [directory, setDirectory] = useState(reading.value)
  if (reading.value && reading.value !== directory) setDirectory(reading.value)
  const [searchText, setSearchText] = useState('')
  const [wantsToRemove, setWantsToRemove] = useState(false)

  const tools = toolsForAppCount(appsJoined.length)
  // If only one app is left, it can't be removed.
  const isRemoveMode = wantsToRemove && tools.removal

  // Right after the list has changed, taps remove nothing: they were meant for the app that was there before.
  const unlessRowsMoved = useLayoutShiftGuard(appsJoined.length)
  const remove = (app: JoinedApp) => {
    Analytics.logEvent('touch_rootMenu_removeApp', app)
    void save(Database.removeJoinedAppIDFromGlobalUser(app.key))
  }

  const openOrRemove = (app: JoinedApp) => {
    if (app.key === School.getDatabaseAppID()) {
      showDialog({title: `You're currently in ${app.name}`})
    } else if (isRemoveMode) {
      unlessRowsMoved(() => remove(app))()
    } else {
      Analytics.logEvent('touch_rootMenu_joinApp', app)
      closeAndPush('vantiloJoin', {navigatedFromProfile: true, navigateToApp: app, fullName})
    }
  }

  const startRemoving = () => {
    Analytics.logEvent('touch_rootMenu_removeSpots')
    setWantsToRemove(true)
    showDialog({
      title: "🧹 Let's clean up!",
      message:
        "Tap any red app to remove it from your list. Don't worry, you can always add it back by joining it again.",
    })
  }

  const stopRemoving = () => {
    Analytics.logEvent('touch_rootMenu_doneRemovingSpots')
    setWantsToRemove(false)
  }

  const askToRemoveAll = () => {
    Analytics.logEvent('touch_rootMenu_removeAllSpotsConfirm')
    showDialog({
      title: 'Remove all spots?',
      message: "Are you sure you want to remove all spots from your side menu (except the one you're currently in)?",
      // `confirm` is the right button and `cancel` the left one, whatever they do.
      confirm: {text: 'Cancel', onPress: () => Analytics.logEvent('touch_rootMenu_removeAllSpotsCancel')},
      cancel: {
        text: 'Remove All',
        onPress: () => {
          // The same event as when the dialog opens.
          Analytics.logEvent('touch_rootMenu_removeAllSpotsConfirm')
          removeAll()
        },
      },
    })
  }

  const removeAll = async () => {
    Analytics.logEvent('touch_rootMenu_removeAllSpots')
    setWantsToRemove(false)
    try {
      const {success} = await Database.removeAllJoinedAppIDsFromGlobalUser()
      showDialog(
        success
          ? {title: 'Success', message: 'All spots have been removed except the current one.'}
          : {title: 'Error', message: 'Failed to remove all spots. Please try again.'},
      )
    } catch {
      showDialog({title: 'Error', message: 'An unexpected error occurred. Please try again.'})
    }
  }

  return (
    <View style={styles.spots}>
      {directory && (tools.search || searchText) ? (
        // Removal mode hides the field instead of unmounting it, so that it keeps its text.
        <SearchBar
          customWidth="90%"
          customStyle={isRemoveMode && {display: 'none'}}
          placeholder="Search"
          onChangeText={setSearchText}
        />
      ) : null}
      <Text style={styles.heading}>Your spots:</Text>
      {directory ? (
        listApps(appsJoined, directory, unreadIDs, searchText).map(app => (
          <SideMenuApp
            key={app.key}
            app={app}
            isCurrent={app.key === School.getDatabaseAppID()}
            isUnread={unreadIDs.has(app.key)}
            isRemoveMode={isRemoveMode}
            onPress={openOrRemove}
          />
        ))
      ) : (
        <LoadingOrErrorView wait={reading} />
      )}
      {isRemoveMode ? null : (
        <SideMenuNewSpots
          appsJoined={appsJoined}
          fullName={fullName}
          canMakeApps={canMakeApps}
          closeAndPush={closeAndPush}
        />
      )}
      {directory && tools.removal && !isRemoveMode ? (
        <TouchableLink
          type="button"
          text="Remove a spot"
          textStyle={[styles.danger, {marginTop: 20}]}
          onPress={startRemoving}
        />
      ) : null}
      {isRemoveMode ? (
        <Button
          text="Done removing spots"
          icon="check"
          color={Glob.get('primaryColor')}
          textStyle={{fontWeight: 'bold'}}
          onPress={stopRemoving}
        />
      ) : null}
      {isRemoveMode && tools.removeAll ? (
        <TouchableLink
          type="button"
          text="Remove all spots"
          textStyle={[styles.danger, {marginTop: 10}]}
          onPress={askToRemoveAll}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  // Without this padding, the rows at the bottom of the menu would cover the end of the list.
  spots: {flexGrow: 1, alignItems: 'center', paddingBottom: 250, backgroundColor: 'white'},
  heading: {
    marginTop: 0.02 * Glob.get('dimensions').height,
    paddingHorizontal: 15,
    fontSize: 16,
    fontWeight: 'bold',
  },
  danger: {textAlign: 'center', color: Glob.get('dangerRed')},
})
