import type {Navigation} from '#/core/routes'
import {ProfileRow} from './ProfileRow'

type Props = {
  /** Part of the names of the analytics events. */
  screenName: 'settings' | 'rootMenu'
  fullName: string
  canMakeApps: boolean
  open: Navigation['push']
}

/** The rows that the profile and the side menu have in common. */
export const RowsOfProfileAndMenu = ({screenName, fullName, canMakeApps, open}: Props) => (
  <>
    {canMakeApps ? (
      <ProfileRow
        text="Make a new spot"
        icon={{set: 'Ionicons', name: 'create-outline'}}
        event={`touch_${screenName}_makeAnApp`}
        onPress={() => open('vantiloCreateType', {navigatedFromProfile: true, fullName})}
      />
    ) : null}
    <ProfileRow
      text="Share this app"
      icon={{set: 'Ionicons', name: 'share-social-outline'}}
      event={`touch_${screenName}_shareApp`}
      onPress={() => open('shareApp')}
    />
    <ProfileRow
      text="Leave a suggestion"
      icon={{set: 'MaterialCommunityIcons', name: 'lightbulb-on-outline'}}
      event={`touch_${screenName}_suggestionBox`}
      onPress={() => open('dynamicForm', {navName: 'SuggestionBox', isGlobalForm: true})}
    />
  </>
)
