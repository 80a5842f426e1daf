import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {DraggableList} from '#/ui/DraggableList'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {SectionHeading} from '#/ui/SectionHeading'
import {shadow} from '#/ui/Style'
import {save} from '#/ui/save'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'
import {TouchableLink} from '#/ui/TouchableLink'
import {build} from '#build/build'
import {useAutosavedText} from './useAutosavedText'

const groupsPurpose =
  "Your members can join or leave these groups so that they only get information that's specifically relevant to them."

/** The button to add a group is the first row of the list. It isn't part of the stored order. */
const addButton = {key: 'add', name: ''}
type Row = typeof addButton

const readGroups = async () => {
  const [groups, order] = await Promise.all([Database.getAllUserGroups(), Database.getAllUserGroupsDisplayOrder()])
  return [addButton, ...order.map((key): Row => ({key, name: groups?.[key]?.name ?? ''}))]
}

/** The app's notification groups. Members join them to get the messages that are relevant to them. */
export function EditAllUserGroups() {
  const showDialog = useDialog()
  const stored = useRead(readGroups, [])
  const {value: rows = [], setValue, refetch} = stored
  const [isDragging, setIsDragging] = useState(false)

  const [hasAdded, setHasAdded] = useState(false)
  const add = async () => {
    Analytics.logEvent('touch_editAllUserGroups_createGroup')
    // Marks this step of the creator's tutorial as done.
    Database.addTask('createUserGroup', 'done').catch(() => {})
    setHasAdded(true)
    if (await save(Database.addUserGroup({name: ''}))) await refetch()
  }
  const reorder = (newRows: Row[]) => {
    setIsDragging(false)
    setValue(newRows)
    const order = newRows.map(({key}) => key).filter(key => key !== addButton.key)
    void save(Database.updateAllUserGroupsDisplayOrder(order), {undo: refetch})
  }
  const remove = (groupId: string) => {
    Analytics.logEvent('touch_editAllUserGroups_pressDeleteGroup', {groupId})
    const deleteGroup = async () => {
      Analytics.logEvent('touch_editAllUserGroups_confirmDeleteGroup', {groupId})
      setValue(previous => previous.filter(({key}) => key !== groupId))
      await save(Database.deleteUserGroup(groupId))
      await refetch()
    }
    showDialog({
      title: 'Are you sure?',
      message: "Deleting this group will remove anyone who's currently in it.",
      // `cancel` only means the left button.
      cancel: {text: 'Delete Group', onPress: () => void deleteGroup()},
      confirm: {text: 'Cancel'},
    })
  }
  const confirmReselection = () => {
    Analytics.logEvent('touch_editAllUserGroups_onPressReselectGroups')
    const requireReselection = async () => {
      Analytics.logEvent('touch_editAllUserGroups_forceGroupReselection')
      const isRequested = await save(Database.addTaskForAllUsers('registerForGroups'), {
        errorMessage: "We couldn't ask your members. Please try again.",
      })
      if (!isRequested) return
      showDialog({
        title: 'Success!',
        message: 'All members will be asked to select their groups the next time they open the app.',
      })
    }
    showDialog({
      title: 'Make users reselect groups?',
      message:
        "If you choose to do this, then the next time each user opens this app, they will be asked to reselect which groups they're in.",
      // `cancel` only means the left button.
      cancel: {text: 'Force Reselection', onPress: () => void requireReselection()},
      confirm: {text: 'Cancel'},
    })
  }

  const hasGroups = rows.length > 1
  return (
    <ScreenFrame
      title="Notification Groups"
      help={{
        title: 'Notification Groups',
        message: `When sending notifications, you can target them to specific user groups. ${groupsPurpose}`,
        url: build.helpVideos.notificationGroups,
      }}
      wait={stored}
    >
      <DraggableList
        data={rows}
        renderItem={({item, isActive}) =>
          item.key === addButton.key ? (
            <Button text="+ Add New Group" onPress={add} />
          ) : (
            <GroupRow
              group={item}
              startsFocused={hasAdded && !item.name}
              isActive={isActive}
              isDragging={isDragging}
              onDelete={() => remove(item.key)}
            />
          )
        }
        onDragStart={() => setIsDragging(true)}
        onDragEnd={({data}) => reorder(data)}
        top={
          <View style={styles.top}>
            <SectionHeading style={styles.heading}>
              {hasGroups ? 'Edit which groups your users can join' : 'Add groups for your users to join'}
            </SectionHeading>
            <HelpText
              text={
                hasGroups
                  ? "Touch a group to rename it. Touch the trash icon to delete it. Hold the right edge and drag to reorder how they're displayed to users."
                  : `You can send targeted notifications to specific user groups. ${groupsPurpose}`
              }
            />
          </View>
        }
        bottom={
          hasGroups && Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers') ? (
            <TouchableLink
              type="button"
              text="Advanced: Make all users reselect their groups"
              textStyle={styles.reselect}
              onPress={confirmReselection}
            />
          ) : null
        }
      />
    </ScreenFrame>
  )
}

type GroupRowProps = {
  group: Row
  /** Gives the name field the focus when the row appears: after a tap on the button to add a group. */
  startsFocused: boolean
  isActive: boolean
  isDragging: boolean
  onDelete: () => void
}

function GroupRow({group, startsFocused, isActive, isDragging, onDelete}: GroupRowProps) {
  const [name, rename] = useAutosavedText(group.name, text => save(Database.updateUserGroupName(group.key, text)))
  return (
    <View style={styles.row}>
      <View style={[styles.group, isActive && styles.raised]}>
        <TextInput
          style={styles.name}
          autoFocus={startsFocused}
          placeholder="Group Name"
          accessibilityLabel="Group Name"
          value={name}
          selectionColor={Rex.getConfig()?.colors?.primary}
          onChangeText={rename}
        />
        <Icon set="MaterialIcons" name="drag-handle" size={24} color={Glob.get('gray')} />
      </View>
      <View style={styles.trash}>
        {isDragging ? null : (
          <Touchable accessibilityLabel={`Delete ${name}`} style={styles.trash} onPress={onDelete}>
            <Icon set="Feather" name="trash-2" size={20} color={Glob.get('gray')} />
          </Touchable>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  top: {paddingHorizontal: 16, paddingBottom: 10},
  heading: {marginTop: 26},
  row: {flexDirection: 'row', alignItems: 'center', alignSelf: 'center', width: '92%', minHeight: 58},
  group: {
    flex: 1,
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    paddingRight: 14,
    borderRadius: 12,
    backgroundColor: 'white',
    ...shadow(0.15, 8),
  },
  raised: {height: 58, ...shadow(0.3, 14)},
  name: {flex: 1, minWidth: 0, height: '100%', paddingHorizontal: 16, fontSize: 18},
  trash: {width: 44, height: 44, alignItems: 'center', justifyContent: 'center'},
  reselect: {textAlign: 'center', marginVertical: 30},
})
