import {useMemo, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Tasks} from '#/core/records'
import {classroomPills} from '#/people/filterChildren'
import {Button} from '#/ui/Button'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {combineReads} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {shadow} from '#/ui/Style'
import {useNavigation} from '#/ui/useNavigation'
import type {BillingData, BillingRow} from './billingRows'
import {FilterArea} from './FilterArea'
import {type Filters, isChildWithPayer, isFiltered} from './filterRows'
import {isNarrow} from './layout'
import {SummaryCards} from './SummaryCards'
import {summaryOf} from './summary'
import type {Readings} from './useBillingData'

type Props = {
  /** All rows, including those that are filtered out. */
  rows: BillingRow[]
  data: BillingData
  readings: Readings
  /** What the admin has done already. The summary cards give a hint for the next task. */
  doneTasks?: Tasks['done']
  filters: Filters
  onChangeFilters: (changes: Partial<Filters>) => void
  /** `offset`: distance of the search field from the top of the list. */
  onSearch: (query: string, offset: number) => void
  reloadAll: () => void
}

/** Summary cards, search field and filters above the table. */
export function TableTop({rows, data, readings, doneTasks, filters, onChangeFilters, onSearch, reloadAll}: Props) {
  const navigation = useNavigation()
  const {subscriptions, unpaidInvoices, payments, classrooms} = readings
  const summaryReadings = combineReads([subscriptions, unpaidInvoices, payments])
  const summary = useMemo(() => summaryOf(data), [data])
  const failedReadings = Object.values(readings).filter(({failure}) => failure)

  const [showsFilters, setShowsFilters] = useState(false)
  const areFiltersShown = !isNarrow || showsFilters || isFiltered(filters)
  // Once shown, the filters stay visible, even after the last one is cleared.
  if (areFiltersShown && !showsFilters) setShowsFilters(true)

  const havePayersLoaded = readings.members.value !== undefined && readings.payers.value !== undefined
  const availableToggles = useMemo(
    () => ({
      billableOnly: rows.some(isChildWithPayer),
      noPaymentProfile: havePayersLoaded && rows.some(row => row.child && !row.payer),
    }),
    [rows, havePayersLoaded],
  )
  const billSomeone = (
    <Button
      small
      text="Bill Someone"
      icon={{set: 'MaterialIcons', name: 'payments'}}
      color={palette.green}
      textStyle={styles.billText}
      style={isNarrow ? styles.wideButton : styles.button}
      onPress={() => navigation.push('commerceBillSomeone', {onInvoiceCreated: reloadAll})}
    />
  )
  const query = useRef('')
  const offset = useRef({card: 0, row: 0})
  const updateSearch = (text = query.current) => {
    query.current = text
    onSearch(text, offset.current.card + offset.current.row)
  }
  const search = (
    <View
      style={isNarrow ? null : styles.search}
      onLayout={({nativeEvent}) => {
        offset.current.row = nativeEvent.layout.y
      }}
    >
      <SearchBar
        placeholder="Search"
        onChangeText={updateSearch}
        // Scrolls to the search field before the keyboard covers it. The query stays the same.
        onFocus={() => updateSearch()}
        customStyle={styles.searchBar}
      />
    </View>
  )
  return (
    <View style={styles.top}>
      {summaryReadings.failure ? null : (
        <SummaryCards summary={summaryReadings.isLoading ? undefined : summary} doneTasks={doneTasks} />
      )}
      {failedReadings.length > 0 ? (
        <View style={styles.failure}>
          <LoadingOrErrorView wait={combineReads(failedReadings)} isInline />
        </View>
      ) : null}
      <View
        style={styles.card}
        onLayout={({nativeEvent}) => {
          offset.current.card = nativeEvent.layout.y
        }}
      >
        <View style={isNarrow ? styles.column : styles.row}>
          {isNarrow ? billSomeone : search}
          {isNarrow ? search : billSomeone}
        </View>
        {areFiltersShown ? (
          <FilterArea
            filters={filters}
            onChange={onChangeFilters}
            classrooms={classroomPills(Object.values(classrooms.value ?? {}))}
            areClassroomsLoading={classrooms.isLoading}
            availableToggles={{...availableToggles, overdueOnly: !unpaidInvoices.isLoading}}
          />
        ) : (
          <Button
            small
            flat
            outline
            text="Show Filters"
            icon={{set: 'MaterialCommunityIcons', name: 'filter-variant'}}
            onPress={() => setShowsFilters(true)}
          />
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  top: {paddingTop: 10, gap: 14},
  failure: {marginHorizontal: 10, padding: 14, borderRadius: 12, backgroundColor: 'white', ...shadow(0.1, 6)},
  card: {
    gap: 12,
    padding: 14,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
    backgroundColor: 'white',
    ...shadow(0.1, 6),
  },
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12},
  column: {gap: 10},
  search: {flex: 1, maxWidth: 400},
  searchBar: {width: '100%', maxWidth: '100%', marginTop: 0},
  button: {width: 220, margin: 0},
  wideButton: {width: '100%', maxWidth: '100%', margin: 0},
  billText: {color: '#0e4a2b'},
})
