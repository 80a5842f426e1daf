import {StyleSheet, View} from 'react-native'
import type {AllowedAudience, Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Multiselect} from '#/ui/Multiselect'
import {SectionHeading} from '#/ui/SectionHeading'
import {StatusMessage} from '#/ui/StatusMessage'
import {Text} from '#/ui/Text'
import {FramedButton} from './FramedButton'
import {reachesNobody} from './privileges'
import type {Edit} from './useEditedMember'

type Category = keyof AllowedAudience
type Allowed = true | AllowedAudience

type Props = {
  user: Member
  edit: Edit
  /** The initial value of a new limit: all account types and groups. Undefined if the app has none. */
  fullAudience?: AllowedAudience
  accountTypes: {key: string; name: string}[]
  groups: {key: string; name: string}[]
}

/** Limits whom a member may send notifications to. */
export function NotificationPermissions({user, edit, fullAudience, accountTypes, groups}: Props) {
  const allowed = user.privileges?.PushNotifications
  if (!allowed) return null

  const setPermission = (update: (current: Allowed) => Allowed, details: object) =>
    edit({
      fields: {privileges: {...user.privileges, PushNotifications: update(allowed)}},
      store: (...member) => Database.limitUserNotifications(update, ...member),
      event: 'touch_manageUser_setPushNotificationPermissions',
      details,
    })
  if (allowed === true) {
    return (
      <FramedButton
        text="Limit Notification Permissions"
        style={styles.button}
        disabled={!fullAudience}
        onPress={() =>
          fullAudience &&
          setPermission(current => (current === true ? fullAudience : current), {action: 'setToDefault'})
        }
      />
    )
  }

  const checkboxes = (category: Category, items: Props['groups']) => (
    <Multiselect
      // Disabled if the stored limit lacks this category, for instance because the app had no groups when it was set.
      // The admin then has to remove the limit and set it again.
      editable={Boolean(allowed[category])}
      items={items.map(({key, name}) => ({key, value: Boolean(allowed[category]?.[key]), text: name}))}
      onToggle={(key, value) =>
        setPermission(
          current => (current === true ? current : {...current, [category]: {...current[category], [key]: value}}),
          {
            action: 'updateCategory',
            [category === 'accountTypes' ? 'accountType' : 'group']: key,
            value,
          },
        )
      }
    />
  )
  const heading = (category: string) => (
    <Text style={styles.whom}>
      <Text style={{fontWeight: 'bold'}}>{category}</Text>
      {user.firstName ? ` that ${user.firstName} is ` : " they're "}allowed to send to:
    </Text>
  )
  return (
    <View>
      <SectionHeading>Notification Permissions</SectionHeading>
      {heading('Account Types')}
      {checkboxes('accountTypes', accountTypes)}
      {heading('Groups')}
      {groups.length > 0 ? (
        checkboxes('groups', groups)
      ) : (
        <Text style={{fontStyle: 'italic'}}>(No groups have been created yet)</Text>
      )}
      {reachesNobody(allowed) ? (
        <StatusMessage
          type="warning"
          style={styles.warning}
          message={`${user.firstName || 'They'} can't send to anybody yet. Tick at least one account type${groups.length > 0 ? ' and one group' : ''}.`}
        />
      ) : null}
      <FramedButton
        text="Allow All Notification Permissions"
        style={styles.button}
        onPress={() => setPermission(() => true, {action: 'setToTrue'})}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  whom: {marginTop: 12, marginBottom: 4},
  warning: {marginTop: 8},
  button: {marginTop: 12, marginBottom: 5},
})
