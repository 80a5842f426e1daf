import {type ReactElement, useCallback, useRef, useState} from 'react'
import {type FlatList, StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Icon} from '#/ui/icons/Icon'
import {ListScreen} from '#/ui/ListScreen'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {useCloseScreen} from '#/ui/useCloseScreen'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {SelectionBar} from '../SelectionBar'
import {SearchField} from './SearchField'
import type {Selection} from './selection'
import {type Tab, Tabs} from './Tabs'
import {useAccounts} from './useAccounts'
import {useChildSelection} from './useChildSelection'
import {useMemberSelection} from './useMemberSelection'

const log = (action: string, details?: object) => Analytics.logEvent(`touch_commerceBillSomeone_${action}`, details)

/** Selects the accounts to bill: members, or children of the connected school, whose payers get the bills. */
export function CommerceBillSomeone({navigation, route}: ScreenProps<'commerceBillSomeone'>) {
  const {onInvoiceCreated} = route?.params ?? {}
  const [openedTab, setOpenedTab] = useState<Tab>()
  const accounts = useAccounts()
  // Once the connected school has loaded, the screen switches to children. It doesn't if the admin has already started
  // to select members.
  const stayOnMembers = useCallback(() => setOpenedTab('members'), [])
  const members = useMemberSelection(accounts, stayOnMembers)
  const children = useChildSelection(accounts)
  const tab = openedTab ?? (accounts.schoolConnection.value ? 'children' : 'members')
  const selection = tab === 'children' ? children : members
  const {selectedAccounts, noun, searchPlaceholder, query, onSearch, filters} = selection

  const close = useCloseScreen()
  const visitCount = useRef(0)
  useOnRefocus(() => {
    visitCount.current++
  })

  const openTab = (next: Tab) => {
    log(next === 'children' ? 'viewChildren' : 'viewUsers')
    setOpenedTab(next)
    // The school may have added its first children since the screen was opened.
    if (next === 'children' && accounts.children.value?.length === 0) void accounts.children.refetch()
  }
  const openComposer = () => {
    // Ignore a second tap: it would open a second invoice.
    if (!navigation.isFocused()) return
    const [count, visitAtStart] = [selectedAccounts.length, visitCount.current]
    log('continue', tab === 'children' ? {userCount: 0, childrenCount: count} : {userCount: count, childrenCount: 0})
    navigation.push('commerceCreateInvoice', {
      selectedAccounts,
      onInvoiceCreated(billedAccounts, isDone) {
        onInvoiceCreated?.()
        // If the admin has returned before everything was billed, they are already selecting the next accounts. So this
        // screen stays open.
        if (isDone && visitCount.current === visitAtStart) close()
        else selection.deselect(billedAccounts)
      },
    })
  }

  const listRef = useRef<FlatList<Row>>(null)
  const topHeight = useRef(0)
  /** Scrolls the search field to the top, since a phone's keyboard leaves little room for the matches below it. */
  const showMatches = () => listRef.current?.scrollToOffset({offset: topHeight.current, animated: false})
  const search = {
    key: 'search',
    content: (
      <SearchField
        key={tab}
        placeholder={searchPlaceholder}
        text={query}
        onFocus={showMatches}
        onChange={text => {
          onSearch(text)
          showMatches()
        }}
      />
    ),
  }
  return (
    <ListScreen
      title="Bill Someone"
      top={
        <View
          style={styles.top}
          onLayout={({nativeEvent}) => {
            topHeight.current = nativeEvent.layout.height
          }}
        >
          <View style={styles.words}>
            <Text accessibilityRole="header" style={styles.title}>
              Who do you want to bill?
            </Text>
            <Text style={styles.text}>Select multiple accounts to bill them all together</Text>
          </View>
          {accounts.schoolConnection.value || accounts.schoolConnection.failure ? (
            <Tabs selected={tab} onSelect={openTab} />
          ) : null}
          {filters}
        </View>
      }
      list={listRef}
      headings={searchIndex}
      rows={[search, ...accountRows(selection)]}
      rowKey={keyOf}
      renderRow={contentOf}
      footer={
        selectedAccounts.length > 0 ? (
          <SelectionBar count={selectedAccounts.length} noun={noun} text="Continue" onPress={openComposer} />
        ) : null
      }
    />
  )
}

type Row = {key: string; content: ReactElement}

/** Index of the search field, which stays visible above the accounts. */
const searchIndex = [0]
const keyOf = ({key}: Row) => key
const contentOf = ({content}: Row) => content

function accountRows({wait, loadingView, rows, emptyText}: Selection): Row[] {
  if (wait.isLoading) return [{key: 'loading', content: loadingView}]
  if (wait.failure) {
    const content = (
      <View style={styles.failure}>
        <LoadingOrErrorView wait={wait} isInline />
      </View>
    )
    return [{key: 'failure', content}]
  }
  return rows.length > 0 ? rows : [{key: 'empty', content: <NoAccounts text={emptyText} />}]
}

const NoAccounts = ({text}: {text: string}) => (
  <View style={styles.nobody}>
    <Icon set="MaterialIcons" name="search-off" size={48} color={palette.iconPale} />
    <Text style={styles.nobodyTitle}>{text}</Text>
    <Text style={styles.text}>Try a different search term</Text>
  </View>
)

const styles = StyleSheet.create({
  top: {gap: 8, paddingTop: 16},
  words: {gap: 4, marginBottom: 4, paddingHorizontal: 16},
  title: {fontSize: 22, fontWeight: 'bold', color: palette.cardTitle},
  text: {fontSize: 15, color: palette.cardTextMuted},
  failure: {paddingHorizontal: 16},
  nobody: {alignItems: 'center', gap: 6, marginTop: 32},
  nobodyTitle: {fontSize: 18, fontWeight: '600', color: palette.cardText},
})
