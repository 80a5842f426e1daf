import {type ReactNode, use, useCallback, useEffectEvent, useLayoutEffect, useMemo, useRef} from 'react'
import {type FlatList, StyleSheet, View} from 'react-native'
import type {ListedMember} from '#/core/records'
import {Ground} from '#/ui/ground'
import {LongList} from '#/ui/LongList'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {useWhen} from '#/ui/useWhen'
import {Waiting} from '#/ui/Waiting'
import type {Entry} from './chooseMembers'
import {ListTop} from './ListTop'
import {MemberRow, rowHeight} from './MemberRow'
import {useChosenMembers} from './useChosenMembers'
import {type Listed, useMembers, usePaymentMethods} from './useMembers'

type Props = Listed & {
  /** Makes it a whole screen with a bar. Without, it fills the room that its surroundings leave. */
  navBarTitle?: string
  navBarRightButton?: ReactNode

  /** Only these; an empty list means everybody. */
  filteredUserIDs?: string[]
  filteredUserIDsToExclude?: string[]

  // What is shown
  hideTopSummary?: boolean
  /** Ends the sentence of the summary. */
  filteredMessageSuffix?: string
  hideFilters?: boolean
  allowSorting?: boolean
  hideUserBadges?: boolean
  showPaymentMethods?: boolean
  showCheckboxes?: boolean
  userIDsChecked?: Record<string, unknown> | null

  /** In place of opening the member's page. */
  onPress?: (pressed: {user: ListedMember}) => void
  disableUserEditing?: boolean
  /** At the top of the member's page. */
  renderCustomTopContent?: (user: ListedMember) => ReactNode

  // What the surroundings learn: the search counts only for `processFilteredUsers`
  onChangeFilteredUsersPhrase?: (phrase: string) => void
  onChangeNumberOfUsers?: (count: number) => void
  /** Once it turns true, `processFilteredUsers` gets the rows as they stand. */
  shouldCallProcessFilteredUsers?: boolean
  processFilteredUsers?: (users: ListedMember[]) => void
}

/** The members of the app. It scrolls by itself: never put it into a `ScrollView`. */
export function UserList({
  navBarTitle,
  navBarRightButton,
  filteredUserIDs,
  filteredUserIDsToExclude,
  hideTopSummary,
  filteredMessageSuffix,
  hideFilters,
  allowSorting,
  hideUserBadges,
  showPaymentMethods = false,
  showCheckboxes,
  userIDsChecked,
  onPress,
  disableUserEditing,
  renderCustomTopContent,
  onChangeFilteredUsersPhrase = () => {},
  onChangeNumberOfUsers = () => {},
  shouldCallProcessFilteredUsers,
  processFilteredUsers = () => {},
  ...listed
}: Props) {
  const navigation = useNavigation()
  const members = useMembers({hideUnknownUsers: true, ...listed})
  const paymentMethods = usePaymentMethods(showPaymentMethods)
  // Not everybody may see them.
  const hasEmails = !listed.hideEmails && members.entries.some(({email}) => email)
  const {found, setSearchText, summary, filtering} = useChosenMembers(
    members.entries,
    {filteredUserIDs, filteredUserIDsToExclude},
    filteredMessageSuffix,
  )
  const {sortBy} = filtering
  const {reading, onUserUpdated, onUserDeleted} = members

  const tellCount = useEffectEvent(onChangeNumberOfUsers)
  const tellPhrase = useEffectEvent(onChangeFilteredUsersPhrase)
  // In a layout effect, so that the caller's number changes together with the rows.
  const isThere = Boolean(reading.value)
  useLayoutEffect(() => {
    if (isThere) tellCount(summary.count)
  }, [isThere, summary.count])
  useLayoutEffect(() => {
    if (isThere) tellPhrase(summary.phrase)
  }, [isThere, summary.phrase])

  const isAsked = Boolean(shouldCallProcessFilteredUsers && reading.value)
  useWhen(isAsked, () => processFilteredUsers(found))

  const rows = useMemo((): Row[] => ['search', ...found, ...(found.length === 0 ? ['nobody' as const] : [])], [found])
  const list = useRef<FlatList<Row>>(null)
  const topHeight = useRef(0)

  const press = useCallback(
    (user: Entry) =>
      onPress
        ? onPress({user})
        : navigation.push('manageUser', {
            user,
            onUserUpdated,
            onUserDeleted,
            disableUserEditing,
            renderCustomTopContent,
          }),
    [onPress, navigation, onUserUpdated, onUserDeleted, disableUserEditing, renderCustomTopContent],
  )
  const search = useCallback(
    (text?: string) => {
      if (text !== undefined) setSearchText(text)
      // Scrolls the search field to the top, with the best matches right below it: the keyboard leaves little room.
      list.current?.scrollToOffset({offset: topHeight.current, animated: false})
    },
    [setSearchText],
  )
  const renderRow = useCallback(
    (row: Row) => {
      if (row === 'search') return <SearchRow hasEmails={hasEmails} onSearch={search} />
      if (row === 'nobody') return <Text style={styles.nobody}>Nobody found</Text>
      return (
        <MemberRow
          user={row}
          onPress={press}
          sortBy={sortBy}
          hideEmail={!hasEmails}
          hideBadges={hideUserBadges}
          paymentMethod={paymentMethods?.[row.commerce?.stripeCustomerID ?? '']}
          isChecked={showCheckboxes ? Boolean(userIDsChecked?.[row.uid]) : undefined}
        />
      )
    },
    [search, press, sortBy, hasEmails, hideUserBadges, paymentMethods, showCheckboxes, userIDsChecked],
  )

  const body = reading.value ? (
    <View style={styles.body}>
      <LongList
        list={list}
        rows={rows}
        rowKey={rowKey}
        renderRow={renderRow}
        heightOf={heightOf}
        headings={[0]}
        top={
          <ListTop
            {...summary}
            {...filtering}
            hideTopSummary={hideTopSummary}
            hideFilters={hideFilters}
            hasInvitations={members.hasInvitations}
            allowSorting={allowSorting}
            // They open above the button, which may stand at the upper edge.
            onShowFilters={() => list.current?.scrollToOffset({offset: 0, animated: false})}
            onHeight={height => {
              topHeight.current = height
            }}
          />
        }
      />
    </View>
  ) : (
    <Waiting wait={reading} />
  )

  if (navBarTitle === undefined) return body
  return (
    <ScreenFrame title={navBarTitle} RightButton={navBarRightButton}>
      {body}
    </ScreenFrame>
  )
}

/** The search field stands among the rows, so that it stays in sight while they scroll. */
type Row = Entry | 'search' | 'nobody'

type SearchProps = {hasEmails: boolean; onSearch: (text?: string) => void}

/** It hides the rows that pass below it. */
function SearchRow({hasEmails, onSearch}: SearchProps) {
  const ground = use(Ground)
  const backgroundColor = typeof ground === 'string' ? ground : 'white'
  return (
    <Ground value={backgroundColor}>
      <View style={[styles.search, {backgroundColor}]}>
        <SearchBar
          placeholder={hasEmails ? 'Search by name or email' : 'Search by name'}
          onFocus={() => onSearch()}
          onChangeText={onSearch}
        />
      </View>
    </Ground>
  )
}

const rowKey = (row: Row) => (typeof row === 'string' ? row : row.uid)
const heightOf = (row: Row) => (row === 'search' ? 64 : rowHeight)

const styles = StyleSheet.create({
  body: {flex: 1, width: '100%'},
  search: {height: 64},
  nobody: {height: rowHeight, paddingTop: 20, textAlign: 'center', color: '#666'},
})
