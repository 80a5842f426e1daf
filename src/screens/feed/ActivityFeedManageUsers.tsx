import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {ListedMember} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {capitalize} from '#/core/text'
import {UserList} from '#/people/memberList/UserList'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {Button} from '#/ui/Button'
import {NavBarButton} from '#/ui/NavBarButton'
import {palette} from '#/ui/palette'
import {useLive} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'

type Mode = 'add' | 'remove'

/** The subscribers of a feed, or the members of a chat. */
export function ActivityFeedManageUsers({navigation, route}: ScreenProps<'activityFeedManageUsers'>) {
  const {activityFeedID = '', isChatStyle, restrictedToFeedSubscribers: isClosed} = route?.params ?? {}
  const subscribers = useLive(
    show => Database.subscribeToActivityFeedSubscribers(activityFeedID, show),
    [activityFeedID],
  )
  const members = subscribers.value ?? []
  const [mode, setMode] = useState<Mode | null>(null)

  // The sheet for removing members stays closed if there are none: `UserList` would show everybody, since it ignores an
  // empty list of ids.
  const openSheet = mode === 'remove' && members.length === 0 ? null : mode

  const noun = isChatStyle ? 'chat' : 'feed'
  const relation = isClosed ? 'in' : 'subscribed to'
  const verbs = isClosed ? {add: 'add', remove: 'remove'} : {add: 'subscribe', remove: 'unsubscribe'}

  const setSubscribed = (isSubscribed: boolean, uids: string[]) =>
    save(Database.subscribeToReceiveActivityFeedNotifications(activityFeedID, isSubscribed, uids))

  /** Shown on the screen of a member, which opens from the list. `goBack` closes that screen. */
  const removeButton = ({uid}: ListedMember) => (
    <Button
      text={`${capitalize(verbs.remove)} from ${noun}`}
      onPress={() => {
        Analytics.logEvent('touch_activityFeedManageUsers_removeUserInEditor', {activityFeedID, user: uid})
        void setSubscribed(false, [uid])
        navigation.goBack()
      }}
    />
  )

  return (
    <ScreenFrame
      title={isChatStyle ? 'Chat Members' : 'Members'}
      RightButton={
        <NavBarButton
          data={{icon: iconIDs['account-plus-outline']}}
          label="Add members"
          onPress={() => setMode('add')}
        />
      }
      RightButtonSecondary={
        members.length > 0 ? (
          <NavBarButton
            position="rightInner"
            data={{icon: iconIDs['account-minus-outline']}}
            label="Remove members"
            onPress={() => setMode('remove')}
          />
        ) : null
      }
      wait={subscribers}
      footer={
        openSheet ? (
          <BottomSheetModal
            // Opens a tall sheet.
            fullStyle
            backgroundColor="white"
            // Remounts the sheet when the user switches between adding and removing.
            key={openSheet}
            onClose={() => setMode(null)}
            content={
              <MemberSelection
                mode={openSheet}
                verb={verbs[openSheet]}
                noun={noun}
                members={members}
                onSelect={(uids, isAll) => {
                  const event = `touch_activityFeedManageUsers_${openSheet}User${isAll ? 's' : ''}`
                  Analytics.logEvent(event, {activityFeedID, ...(isAll ? {userIDs: uids} : {user: uids[0]})})
                  void setSubscribed(openSheet === 'add', uids)
                  // Otherwise the sheet would open again as soon as somebody else adds a member.
                  if (openSheet === 'remove' && members.every(uid => uids.includes(uid))) setMode(null)
                }}
              />
            }
          />
        ) : null
      }
    >
      {members.length === 0 ? (
        <View style={styles.none}>
          <Text style={styles.noneText}>
            There are no members {relation} this {noun} yet.
          </Text>
          <Button text="Add Members" onPress={() => setMode('add')} />
        </View>
      ) : (
        <UserList
          hideInvitations
          disableUserEditing
          filteredUserIDs={members}
          filteredMessageSuffix={`${members.length === 1 ? 'is' : 'are'} ${relation} this ${noun}`}
          renderCustomTopContent={removeButton}
        />
      )}
    </ScreenFrame>
  )
}

type MemberSelectionProps = {
  mode: Mode
  verb: string
  noun: string
  members: string[]
  onSelect: (uids: string[], isAll: boolean) => void
}

function MemberSelection({mode, verb, noun, members, onSelect}: MemberSelectionProps) {
  /** Describes the members who match the filters: "members with parent accounts". Empty until they are loaded. */
  const [filterSummary, setFilterSummary] = useState('')
  const [memberCount, setMemberCount] = useState(0)
  const [isSelectingAll, setIsSelectingAll] = useState(false)
  // Ignores taps for a moment after a member was selected: the row disappears, and those below move up.
  const unlessRowsMoved = useLayoutShiftGuard(members.join())
  const isAdding = mode === 'add'
  return (
    <>
      <Text style={styles.title}>
        Select a member to {verb} them {isAdding ? 'to' : 'from'} this {noun}.
      </Text>
      {filterSummary === '' ? null : memberCount < 1 ? (
        <Text style={styles.noOther}>There are no other {filterSummary}.</Text>
      ) : (
        <Touchable style={styles.all} onPress={() => setIsSelectingAll(true)}>
          <Text style={[styles.allText, {color: isAdding ? '#006ae0' : Glob.get('vantiloRed')}]}>
            Or{' '}
            <Text style={styles.underlined}>
              {verb} all {memberCount} {filterSummary}
            </Text>
            .
          </Text>
        </Touchable>
      )}
      <UserList
        hideInvitations
        hideTopSummary
        disableUserEditing
        filteredUserIDs={isAdding ? undefined : members}
        filteredUserIDsToExclude={isAdding ? members : undefined}
        onChangeFilteredUsersPhrase={setFilterSummary}
        onChangeNumberOfUsers={setMemberCount}
        shouldCallProcessFilteredUsers={isSelectingAll}
        // Gets only the members who match the filters and the search text. `memberCount` ignores the search text.
        processFilteredUsers={users => {
          setIsSelectingAll(false)
          onSelect(
            users.map(({uid}) => uid),
            true,
          )
        }}
        onPress={({user}) => unlessRowsMoved(() => onSelect([user.uid], false))()}
      />
    </>
  )
}

const styles = StyleSheet.create({
  none: {alignItems: 'center', marginTop: 60, paddingHorizontal: 20},
  noneText: {fontSize: 18, textAlign: 'center', marginBottom: 20},
  title: {marginTop: 16, marginHorizontal: 20, fontSize: 17, fontWeight: 'bold', textAlign: 'center'},
  noOther: {marginVertical: 10, fontSize: 15, textAlign: 'center', color: palette.textMuted},
  all: {minHeight: 40, justifyContent: 'center', paddingHorizontal: 20},
  allText: {fontSize: 15, textAlign: 'center'},
  underlined: {textDecorationLine: 'underline'},
})
