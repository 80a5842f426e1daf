import {type ReactNode, use, useCallback, useEffectEvent, useLayoutEffect, useMemo, useRef} from 'react'
import {type FlatList, StyleSheet, View} from 'react-native'
import type {ListedMember} from '#/core/records'
import {BackgroundContext} from '#/ui/background'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {LongList} from '#/ui/LongList'
import {palette} from '#/ui/palette'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {useWhen} from '#/ui/useWhen'
import type {Entry} from './filterMembers'
import {ListTop} from './ListTop'
import {MemberRow, rowHeight} from './MemberRow'
import {useFilteredMembers} from './useFilteredMembers'
import {type MemberOptions, useMembers, usePaymentMethods} from './useMembers'

type Props = MemberOptions & {
  /** Makes the list a screen of its own with a navigation bar. Without a title, the list fills its parent. */
  navBarTitle?: string
  navBarRightButton?: ReactNode

  /** Lists only these members. An empty list has no effect, so don't render `UserList` if there are none. */
  filteredUserIDs?: string[]
  filteredUserIDsToExclude?: string[]

  // Appearance
  hideTopSummary?: boolean
  /** Text at the end of the summary, such as "are subscribed to this page". */
  filteredMessageSuffix?: string
  hideFilters?: boolean
  allowSorting?: boolean
  hideUserBadges?: boolean
  showPaymentMethods?: boolean
  showCheckboxes?: boolean
  userIDsChecked?: Record<string, unknown> | null

  /** Called when a member is tapped. By default, the member's screen opens. */
  onPress?: (pressed: {user: ListedMember}) => void
  disableUserEditing?: boolean
  /** Rendered at the top of the member's screen. */
  renderCustomTopContent?: (user: ListedMember) => ReactNode

  /**
   * Called with a description of the members who match the filters, such as "members with parent accounts". The text in
   * the search field doesn't change it.
   */
  onChangeFilteredUsersPhrase?: (phrase: string) => void
  /** Called with the number of members who match the filters. The text in the search field doesn't change it. */
  onChangeNumberOfUsers?: (count: number) => void
  /**
   * When this becomes true, `processFilteredUsers` is called with the members as shown: those who match the filters and
   * the search.
   */
  shouldCallProcessFilteredUsers?: boolean
  processFilteredUsers?: (users: ListedMember[]) => void
}

/** The members of the app, with search and filters. It scrolls by itself: never put it into a `ScrollView`. */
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
  ...memberOptions
}: Props) {
  const navigation = useNavigation()
  const members = useMembers({hideUnknownUsers: true, ...memberOptions})
  const paymentMethods = usePaymentMethods(showPaymentMethods)
  // Some viewers can't read e-mail addresses.
  const hasEmails = !memberOptions.hideEmails && members.entries.some(({email}) => email)
  const {matches, setSearchText, summary, filtering} = useFilteredMembers(
    members.entries,
    {filteredUserIDs, filteredUserIDsToExclude},
    filteredMessageSuffix,
  )
  const {sortBy} = filtering
  const {reading, onUserUpdated, onUserDeleted} = members

  const reportCount = useEffectEvent(onChangeNumberOfUsers)
  const reportPhrase = useEffectEvent(onChangeFilteredUsersPhrase)
  // In a layout effect, so that the caller's number changes in the same frame as the rows.
  const hasLoaded = Boolean(reading.value)
  useLayoutEffect(() => {
    if (hasLoaded) reportCount(summary.count)
  }, [hasLoaded, summary.count])
  useLayoutEffect(() => {
    if (hasLoaded) reportPhrase(summary.phrase)
  }, [hasLoaded, summary.phrase])

  const shouldProcess = Boolean(shouldCallProcessFilteredUsers && reading.value)
  useWhen(shouldProcess, () => processFilteredUsers(matches))

  const rows = useMemo(
    (): Row[] => ['search', ...matches, ...(matches.length === 0 ? ['nobody' as const] : [])],
    [matches],
  )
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
        // Index of the search field, which sticks to the top.
        headings={[0]}
        top={
          <ListTop
            {...summary}
            {...filtering}
            hideTopSummary={hideTopSummary}
            hideFilters={hideFilters}
            hasInvitations={members.hasInvitations}
            allowSorting={allowSorting}
            // The filters open above the button, which may be at the upper edge of the screen.
            onShowFilters={() => list.current?.scrollToOffset({offset: 0, animated: false})}
            onHeight={height => {
              topHeight.current = height
            }}
          />
        }
      />
    </View>
  ) : (
    <LoadingOrErrorView wait={reading} />
  )

  if (navBarTitle === undefined) return body
  return (
    <ScreenFrame title={navBarTitle} RightButton={navBarRightButton}>
      {body}
    </ScreenFrame>
  )
}

/** The search field is a row of the list, so that it can stay at the top while the other rows scroll. */
type Row = Entry | 'search' | 'nobody'

type SearchProps = {hasEmails: boolean; onSearch: (text?: string) => void}

/** The search field at the top of the list. Its background is opaque, since the other rows scroll behind it. */
function SearchRow({hasEmails, onSearch}: SearchProps) {
  const background = use(BackgroundContext)
  const backgroundColor = typeof background === 'string' ? background : 'white'
  return (
    <BackgroundContext value={backgroundColor}>
      <View style={[styles.search, {backgroundColor}]}>
        <SearchBar
          placeholder={hasEmails ? 'Search by name or email' : 'Search by name'}
          onFocus={() => onSearch()}
          onChangeText={onSearch}
        />
      </View>
    </BackgroundContext>
  )
}

const rowKey = (row: Row) => (typeof row === 'string' ? row : row.uid)
const heightOf = (row: Row) => (row === 'search' ? 64 : rowHeight)

const styles = StyleSheet.create({
  body: {flex: 1, width: '100%'},
  search: {height: 64},
  nobody: {height: rowHeight, paddingTop: 20, textAlign: 'center', color: palette.textMuted},
})
