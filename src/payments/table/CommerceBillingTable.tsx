import {memo, useCallback, useMemo, useRef, useState} from 'react'
import type {FlatList} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Confetti} from '#/ui/Confetti'
import {NavBar} from '#/ui/NavBar'
import {palette} from '#/ui/palette'
import {useLive} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {useWholeWindow} from '#/ui/useWholeWindow'
import {SelectionBar} from '../SelectionBar'
import {BillingTable, type TableEntry} from './BillingTable'
import {accountsToBill, billingRows} from './billingRows'
import {filterRows, isChildWithPayer} from './filterRows'
import {isNarrow} from './layout'
import {type Column, firstDirections, sortRows} from './sortRows'
import {TableTop} from './TableTop'
import {useBillingData} from './useBillingData'
import {useFilters} from './useFilters'
import {useRowActions} from './useRowActions'
import {useToggles} from './useToggles'
import {WelcomePopup} from './WelcomePopup'

const {width, height} = Glob.get('dimensions')

/** A table of what all families owe and pay. Admins can bill many of them at once. */
export function CommerceBillingTable({navigation}: ScreenProps<'commerceBillingTable'>) {
  // `readings` has the loading state of each part of `data`.
  const {data, readings, isReloading, reloadAll, refreshMoney} = useBillingData()
  useOnRefocus(refreshMoney)
  useWholeWindow(!isNarrow)
  const tasks = useLive(show => Database.subscribeToTasks(show), [])
  const {filters, change: changeFilters} = useFilters()
  const [query, setQuery] = useState('')
  const [sorting, setSorting] = useState({column: 'account' as Column, direction: firstDirections.account})
  const [selectedIDs, toggleSelected, setSelectedIDs] = useToggles<number>()
  const [expandedKeys, toggleExpanded] = useToggles<string>()
  const [isWelcomed, setIsWelcomed] = useState(false)

  const rows = useMemo(() => billingRows(data), [data])
  const sorted = useMemo(() => sortRows(rows, sorting.column, sorting.direction), [rows, sorting])
  const visibleRows = useMemo(() => filterRows(sorted, filters, query), [sorted, filters, query])
  const actions = useRowActions({readings, reloadAll, toggleSelected, toggleExpanded})

  const sortBy = (column: Column) =>
    setSorting(({column: previous, direction}) => ({
      column,
      direction: column !== previous ? firstDirections[column] : direction === 'asc' ? 'desc' : 'asc',
    }))
  const toggleAll = () => {
    const billable = visibleRows.flatMap(row => (row.child && isChildWithPayer(row) ? row.child.id : []))
    const nextSelection = new Set(selectedIDs)
    const areAllSelected = billable.every(id => selectedIDs.has(id))
    for (const id of billable) areAllSelected ? nextSelection.delete(id) : nextSelection.add(id)
    setSelectedIDs(nextSelection)
  }
  // Leaves out children whose payer has been removed since they were selected.
  const selectedAccounts = useMemo(() => accountsToBill(rows, selectedIDs), [rows, selectedIDs])
  const bill = () => {
    // Ignore a second tap: it would open a second invoice.
    if (!navigation.isFocused()) return
    Analytics.logEvent('touch_commerceBillingTable_continueBilling', {childrenCount: selectedAccounts.length})
    navigation.push('commerceCreateInvoice', {
      selectedAccounts,
      onInvoiceCreated(billedAccounts) {
        reloadAll()
        // Unselects only the billed children: the admin may have selected others while billing was in progress.
        setSelectedIDs(
          previous => new Set([...previous].filter(id => !billedAccounts.some(({child}) => child?.id === id))),
        )
      },
    })
  }
  const closeWelcome = () => {
    Analytics.logEvent('touch_commerceBillingTable_welcomePopup_dismiss')
    // If this fails, the popup appears once more next time.
    Database.addTask('viewAdminBilling', 'done').catch(() => {})
    setIsWelcomed(true)
  }
  const doneTasks = tasks.value?.done
  const listRef = useRef<FlatList<TableEntry>>(null)
  const search = useCallback((text: string, offset: number) => {
    setQuery(text)
    // A phone's keyboard leaves little room, so the search field scrolls to the top, with the results right below it.
    if (isNarrow) listRef.current?.scrollToOffset({offset, animated: false})
  }, [])
  // Memoized, since its texts measure themselves each time they are rendered.
  const top = useMemo(
    () => (
      <TableTop
        {...{rows, data, readings, doneTasks, filters, onChangeFilters: changeFilters, reloadAll}}
        onSearch={search}
      />
    ),
    [rows, data, readings, doneTasks, filters, changeFilters, reloadAll, search],
  )
  const isNew = !tasks.isLoading && !tasks.failure && !doneTasks?.viewAdminBilling

  return (
    <ScreenFrame
      outerStyle={{backgroundColor: '#F5F7FA'}}
      navbar={<Bar />}
      footer={
        <>
          {selectedAccounts.length > 0 ? (
            <SelectionBar
              count={selectedAccounts.length}
              noun="child account"
              text="Bill"
              color={palette.green}
              onPress={bill}
            />
          ) : null}
          {isWelcomed ? <Confetti origin={{x: width / 2, y: height}} /> : null}
          {isNew && !isWelcomed ? <WelcomePopup onStart={closeWelcome} onLeave={navigation.goBack} /> : null}
        </>
      }
    >
      <BillingTable
        list={listRef}
        rows={visibleRows}
        readings={readings}
        isReloading={isReloading}
        sorting={sorting}
        onSort={sortBy}
        selectedIDs={selectedIDs}
        onToggleAll={toggleAll}
        expandedKeys={expandedKeys}
        actions={actions}
        top={top}
      />
    </ScreenFrame>
  )
}

const Bar = memo(() => (
  <NavBar
    text="Billing"
    help={{
      title: 'Billing Help',
      message: 'This table shows all children with their billing information, subscriptions, and payment status.',
      // The help links to the support screen. `isSchool` makes it offer phone and video calls.
      isContactUs: true,
      isSchool: true,
    }}
  />
))
