/*
 * Renders what a data feed's start marker shows to members. The feed's key selects its rows,
 * chosen filters and open state from `DataFeedsContext`, and the result is nothing, an error with
 * a retry button, a button that opens the filters, or the open filter card. Choices go back to the
 * context through `setFilter`, under the feed's key and the column's name. This component filters
 * no rows itself; `repeatForRows` applies the choices.
 */
import {use} from 'react'
import {StyleSheet, View} from 'react-native'
import type {DataFeedMarker} from '#/core/blocks'
import {getSuperLightColor} from '#/core/colors'
import type {SheetRow} from '#/core/googleSheets'
import {Glob} from '#/services/Glob'
import {appColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {DataFeedsContext, feedKeyOf, hasFilters} from './dataFeeds'

/** The distinct values of a column. */
const valuesIn = (rows: SheetRow[], column: string) =>
  [...new Set(rows.flatMap(row => row[column] || []))].sort().map(value => ({text: value, value}))

/** The start of a data feed, as members see it: its filters, or an error if its spreadsheet couldn't be loaded. */
export function DataFeedFilters({item}: {item: DataFeedMarker}) {
  const {rows, selectedFilters, areFiltersOpen, openFilters, setFilter, clearFilters, reload} = use(DataFeedsContext)
  const feed = feedKeyOf(item)
  // End markers have no key, nor do start markers that lack a spreadsheet ID or tab name.
  if (feed === null) return null
  // Only null means that loading failed. Undefined (never loaded) and an empty list go on to the
  // filters. This check has to come before the one for filters, or a feed without filters would
  // fail without a message.
  if (rows[feed] === null) {
    return (
      <View style={styles.missing}>
        <Text style={{fontSize: 16}}>This list didn't load.</Text>
        <Button text="Try again" small outline align="left" noMargin onPress={reload} />
      </View>
    )
  }
  if (!hasFilters(item)) return null

  const accent = appColorOnWhite()
  const color = asTextOnTint(accent)
  // The open state belongs to the key, not to the block, so two feeds with the same sheet open and
  // close their filters together.
  if (!areFiltersOpen(feed)) {
    return (
      <Touchable
        style={[styles.button, {backgroundColor: getSuperLightColor(accent)}]}
        onPress={() => openFilters(feed)}
      >
        <Icon set="MaterialCommunityIcons" name="filter-variant" size={20} color={color} />
        <Text style={{fontSize: 16, color}}>Filter & Search</Text>
      </Touchable>
    )
  }
  // The dropdowns list values from all rows of the feed, not just from those that match, so a
  // choice in one column doesn't shorten the list of another. Empty cells and duplicates are left
  // out: 'Cook', '', 'Cook', 'Baker' gives Baker and Cook. Without rows there are no column names,
  // and the card has only its heading and the clear button.
  const feedRows = rows[feed] ?? []
  return (
    <View style={styles.card}>
      <View style={styles.top}>
        <Icon set="MaterialCommunityIcons" name="filter-variant" size={20} color={color} />
        <Text role="heading" aria-level={2} style={[styles.title, {color}]}>
          Filters
        </Text>
        <Touchable style={styles.clear} hitSlop={10} onPress={() => clearFilters(feed)}>
          <Icon set="MaterialCommunityIcons" name="close" size={18} color={palette.textSecondary} />
          <Text style={{color: palette.textSecondary}}>Clear</Text>
        </Touchable>
      </View>
      {Object.keys(feedRows[0] ?? {})
        .filter(column => item.filters?.[column])
        .map(column => {
          // A column has one filter at a time, so typing replaces a selected value and the
          // reverse. {type: 'search', value: 'coo'} fills the text but marks no item as selected,
          // while {type: 'exact', value: 'Cook'} does both.
          const filter = selectedFilters[feed]?.[column]
          return (
            <Dropdown
              key={column}
              header={column}
              headerStyle={styles.column}
              items={valuesIn(feedRows, column)}
              value={filter?.type === 'exact' ? filter.value : undefined}
              text={filter?.value ?? ''}
              onSelect={value => setFilter(feed, column, {type: 'exact', value})}
              onChangeText={value => setFilter(feed, column, {type: 'search', value})}
              enableAutocomplete
              enableSearchIfTextIsLong
              placeholder="Search..."
              flexibleWidth
            />
          )
        })}
    </View>
  )
}

/**
 * Computed once, when the module is loaded: a width of 400 gives a margin of 20.
 */
const margin = 0.05 * Glob.get('dimensions').width

const styles = StyleSheet.create({
  missing: {gap: 8, marginHorizontal: margin, marginVertical: 10},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 8,
    marginLeft: margin,
    marginVertical: 10,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderRadius: 20,
  },
  card: {
    marginHorizontal: margin,
    marginVertical: 10,
    padding: 16,
    borderRadius: 12,
    backgroundColor: 'white',
    ...shadow(0.15, 10),
  },
  top: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1, fontSize: 17, fontWeight: 'bold'},
  clear: {flexDirection: 'row', alignItems: 'center', gap: 4},
  column: {fontSize: 15, fontWeight: '600'},
})
