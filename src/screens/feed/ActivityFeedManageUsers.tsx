import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {icons} from '#/core/icons'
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
  const live = useLive(show => Database.subscribeToActivityFeedSubscribers(activityFeedID, show), [activityFeedID])
  const members = live.value ?? []
  const [mode, setMode] = useState<Mode | null>(null)

  // `UserList` shows everybody if its list of ids is empty. So without members, the sheet for removing them stays
  // closed.
  const sheet = mode === 'remove' && members.length === 0 ? null : mode

  const place = isChatStyle ? 'chat' : 'feed'
  const relation = isClosed ? 'in' : 'subscribed to'
  const verbs = isClosed ? {add: 'add', remove: 'remove'} : {add: 'subscribe', remove: 'unsubscribe'}

  const change = (subscribe: boolean, uids: string[]) =>
    save(Database.subscribeToReceiveActivityFeedNotifications(activityFeedID, subscribe, uids))

  const removeButton = ({uid}: ListedMember) => (
    <Button
      text={`${capitalize(verbs.remove)} from ${place}`}
      onPress={() => {
        Analytics.logEvent('touch_activityFeedManageUsers_removeUserInEditor', {activityFeedID, user: uid})
        void change(false, [uid])
        navigation.goBack()
      }}
    />
  )

  return (
    <ScreenFrame
      title={isChatStyle ? 'Chat Members' : 'Members'}
      RightButton={
        <NavBarButton data={{icon: icons['account-plus-outline']}} label="Add members" onPress={() => setMode('add')} />
      }
      RightButtonSecondary={
        members.length > 0 ? (
          <NavBarButton
            position="rightInner"
            data={{icon: icons['account-minus-outline']}}
            label="Remove members"
            onPress={() => setMode('remove')}
          />
        ) : null
      }
      wait={live}
      footer={
        sheet ? (
          <BottomSheetModal
            fullStyle
            backgroundColor="white"
            // Remounts the sheet when the user switches between adding and removing.
            key={sheet}
            onClose={() => setMode(null)}
            content={
              <MemberChoice
                mode={sheet}
                verb={verbs[sheet]}
                place={place}
                members={members}
                onChoose={(uids, isAll) => {
                  const event = `touch_activityFeedManageUsers_${sheet}User${isAll ? 's' : ''}`
                  Analytics.logEvent(event, {activityFeedID, ...(isAll ? {userIDs: uids} : {user: uids[0]})})
                  void change(sheet === 'add', uids)
                  if (sheet === 'remove' && members.every(uid => uids.includes(uid))) setMode(null)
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
            There are no members {relation} this {place} yet.
          </Text>
          <Button text="Add Members" onPress={() => setMode('add')} />
        </View>
      ) : (
        <UserList
          hideInvitations
          disableUserEditing
          filteredUserIDs={members}
          filteredMessageSuffix={`${members.length === 1 ? 'is' : 'are'} ${relation} this ${place}`}
          renderCustomTopContent={removeButton}
        />
      )}
    </ScreenFrame>
  )
}

type MemberChoiceProps = {
  mode: Mode
  verb: string
  place: string
  members: string[]
  onChoose: (uids: string[], isAll: boolean) => void
}

function MemberChoice({mode, verb, place, members, onChoose}: MemberChoiceProps) {
  const [phrase, setPhrase] = useState('')
  const [count, setCount] = useState(0)
  const [wantsAll, setWantsAll] = useState(false)
  // A selected member disappears from the list, and the rows below move up.
  const guarded = useLayoutShiftGuard(members.join())
  const isAdding = mode === 'add'
  return (
    <>
      <Text style={styles.title}>
        Select a member to {verb} them {isAdding ? 'to' : 'from'} this {place}.
      </Text>
      {phrase === '' ? null : count < 1 ? (
        <Text style={styles.noOther}>There are no other {phrase}.</Text>
      ) : (
        <Touchable style={styles.all} onPress={() => setWantsAll(true)}>
          <Text style={[styles.allText, {color: isAdding ? '#006ae0' : Glob.get('vantiloRed')}]}>
            Or{' '}
            <Text style={styles.underlined}>
              {verb} all {count} {phrase}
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
        onChangeFilteredUsersPhrase={setPhrase}
        onChangeNumberOfUsers={setCount}
        shouldCallProcessFilteredUsers={wantsAll}
        processFilteredUsers={users => {
          setWantsAll(false)
          onChoose(
            users.map(({uid}) => uid),
            true,
          )
        }}
        onPress={({user}) => guarded(() => onChoose([user.uid], false))()}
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
