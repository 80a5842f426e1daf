import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import {ProfileRow} from '#/people/ProfileRow'
import {RowsOfProfileAndMenu} from '#/people/RowsOfProfileAndMenu'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useLive, useRead} from '#/ui/reading'
import {save} from '#/ui/save'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'
import {isSetupGuideNew} from './setupNotice'

type Props = {member?: Member | null}

/** Rows about the app, other apps and the platform. */
export function AppRows({member}: Props) {
  const navigation = useNavigation()
  const edition = useRead(() => Database.fetchPrimaryMetaApp(), []).value
  const tasks = useLive(show => Database.subscribeToTasks(show), []).value

  const {appDesigner, commerceBillingEnabled, wrenfieldIntegrationEnabled} = Rex.getConfig() ?? {}
  const hasSetupGuide = edition?.key === 'lindenleaf' && commerceBillingEnabled && wrenfieldIntegrationEnabled
  const person = {navigatedFromProfile: true, fullName: fullName(member)}

  return (
    <>
      {hasSetupGuide ? (
        <ProfileRow
          text="Getting started with this app"
          icon={{icon: 'lightbulb'}}
          event="touch_settings_parentSetupInstructions"
          showNotification={isSetupGuideNew(member, tasks, Date.now())}
          onPress={() => {
            Database.addTask('viewParentSetupInstructions', 'done').catch(() => {})
            Util.openURL(build.parentSetupGuideURL)
          }}
        />
      ) : null}
      {/* A standalone build contains only the app of one organisation. */}
      {Util.appIsStandalone() ? null : (
        <ProfileRow
          text="Switch spots"
          icon={{set: 'MaterialIcons', name: 'swap-horiz'}}
          event="touch_settings_switchSpots"
          onPress={() => navigation.push('vantiloJoin', person)}
        />
      )}
      <RowsOfProfileAndMenu
        screenName="settings"
        fullName={person.fullName}
        canMakeApps={Glob.get('appIsVantilo')}
        open={navigation.push}
      />
      {appDesigner?.name ? (
        <ProfileRow
          text={`Designed by ${appDesigner.name}`}
          icon={{set: 'MaterialIcons', name: 'design-services'}}
          event="touch_settings_appDesigner"
          onPress={() => {
            const {name = '', link} = appDesigner
            if (link) navigation.push('webNav', {title: name, url: link})
          }}
        />
      ) : null}
      <ProfileRow
        text="Powered by vantilo"
        icon={{set: 'MaterialCommunityIcons', name: 'lightning-bolt'}}
        event="touch_settings_learnMore"
        onPress={() => navigation.push('webNav', {title: 'Vantilo', url: build.productPageURL})}
      />
      {Database.userIsSuperAdmin() ? (
        <ProfileRow
          text="Give myself admin privileges (super admins only)"
          icon={{set: 'MaterialCommunityIcons', name: 'sunglasses'}}
          event="touch_settings_superAdminGiveSelfPrivileges"
          onPress={() => {
            const all = Object.keys(Glob.get('allAdminPrivileges')).map(key => [key, true])
            void save(Database.setUserPrivileges(Object.fromEntries(all), Firebase.getUserID()))
          }}
        />
      ) : null}
    </>
  )
}
