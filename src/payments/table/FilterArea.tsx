/*
 * Shows the table's filters as a wrapping row of pills, with a "Clear all" link while a filter is
 * on. The filter values belong to the parent: each pill reads its value from `filters` and reports
 * a change through `onChange`. The only state kept here is which list of options is open.
 * Selections, toggles and clearing all go through `choose`, which closes the open list before it
 * passes the change on.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {childStatuses} from '#/people/filterChildren'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {type Filters, isFiltered, noFilters} from './filterRows'
import {OptionPill, type Options} from './OptionPill'
import {TogglePill} from './TogglePill'

type Props = {
  filters: Filters
  /**
   * Gets only the filters that change, so the parent has to merge them into the current ones.
   * "Clear all" passes the whole of `noFilters`.
   */
  onChange: (changes: Partial<Filters>) => void
  classrooms: Options
  areClassroomsLoading: boolean
  /** Which of the on/off filters are shown. */
  availableToggles: {billableOnly: boolean; noPaymentProfile: boolean; overdueOnly: boolean}
}

/**
 * `all` has to be added in front, since `OptionPill` treats that key as "no filter".
 */
const statuses: Options = [{key: 'all', text: 'All Children'}, ...childStatuses]
const paymentMethods: Options = [
  {key: 'all', text: 'All Methods'},
  {key: 'card', text: 'Card'},
  {key: 'bank', text: 'Bank Account'},
  {key: 'not_set', text: 'Not Set'},
]
// A child's payment profile is the member who pays for the child. Only children who have one are billable.
const toggles = [
  ['billableOnly', 'Billable'],
  ['noPaymentProfile', 'Needs Payment Profile'],
  ['overdueOnly', 'Overdue'],
] as const

/** The filters of the table. Only one list of options is open at a time. */
export function FilterArea({filters, onChange, classrooms, areClassroomsLoading, availableToggles}: Props) {
  // Key of the open pill, or null if all are closed. As it is a single value, opening one list
  // closes the other.
  const [openFilter, setOpenFilter] = useState<string | null>(null)
  const choose = (changes: Partial<Filters>) => {
    setOpenFilter(null)
    onChange(changes)
  }
  // The first item of each entry is also the key in `Filters`: it reads the selected value and
  // names the changed field. Choosing "Card" thus sends `{paymentMethod: 'card'}`.
  const pills = [
    ['classroom', 'Classroom', classrooms],
    ['childStatus', 'Enrollment Status', statuses],
    ['paymentMethod', 'Payment Method', paymentMethods],
  ] as const
  return (
    <View style={styles.area}>
      {pills.map(([key, label, options]) => (
        <OptionPill
          key={key}
          label={label}
          options={options}
          isLoading={key === 'classroom' && areClassroomsLoading}
          selected={filters[key]}
          isOpen={openFilter === key}
          onToggle={isOpen => setOpenFilter(isOpen ? key : null)}
          onSelect={value => choose({[key]: value})}
        />
      ))}
      {toggles.map(([key, label]) =>
        availableToggles[key] ? (
          <TogglePill key={key} label={label} isOn={filters[key]} onPress={() => choose({[key]: !filters[key]})} />
        ) : null,
      )}
      {isFiltered(filters) ? (
        <Touchable style={styles.clear} onPress={() => choose(noFilters)}>
          <Text style={styles.clearText}>Clear all</Text>
        </Touchable>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  area: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  clear: {paddingHorizontal: 6, paddingVertical: 8},
  clearText: {fontSize: 14, textDecorationLine: 'underline', color: palette.cardTextMuted},
})
