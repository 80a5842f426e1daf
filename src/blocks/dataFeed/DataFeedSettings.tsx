/*
 * Renders the form for a data feed's source and filters. It keeps no state of its own: values are
 * read from `item`, and each input hands its change to `edit.change` at once, so the button at the
 * end only closes the form. The filter section depends on `columns`, which the caller takes from
 * the loaded sheet, and the choice of how filters are displayed appears only once a filter is
 * enabled.
 */
import {StyleSheet, View} from 'react-native'
import type {DataFeedMarker} from '#/core/blocks'
import {googleIDIn, sheetPage} from '#/core/google'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {Multiselect} from '#/ui/Multiselect'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {withBold} from '#/ui/withBold'
import type {EditorProps} from '../editing/editorProps'
import {canBeFilter} from './dataFeeds'

/**
 * `edit.close` may do more than close: `DataFeedEditor` passes one that also reloads the sheets.
 */
type Props = Pick<EditorProps<DataFeedMarker>, 'item' | 'edit'> & {
  /** The column names of the spreadsheet. Empty until it is loaded. */
  columns: string[]
}

/**
 * Selects a data feed's spreadsheet and the columns by which members can filter it. `item` is the block that marks the
 * start of the data feed.
 */
export function DataFeedSettings({item, edit, columns}: Props) {
  // The defaults give the input boxes a string and the lookups an object, even for a marker that
  // has none of these fields yet.
  const {googleSheetID = '', googleSheetName = '', filters = {}, showFiltersOpenByDefault} = item
  // A function, since the two help texts word the link differently. Both lead to the spreadsheet
  // whose ID is currently in `item`.
  const link = (text: string) => (
    <TouchableLink type="web" link={sheetPage(googleSheetID)} text={text} textStyle={styles.link} />
  )
  // Builds on the previous block that `edit.change` passes in, not on the `filters` read above,
  // which could be out of date by then. Turning a column off removes its key instead of storing
  // false: {Role: true, Name: true} without Role becomes {Name: true}.
  const toggle = (column: string, isOn: boolean) =>
    edit.change(previous => ({
      filters: isOn
        ? {...previous.filters, [column]: true}
        : Object.fromEntries(Object.entries(previous.filters ?? {}).filter(([other]) => other !== column)),
    }))
  // Exactly one of the two is selected. A feed that has never stored a choice counts as hidden,
  // because undefined is not true.
  const displays = [
    {key: 'show', text: withBold('*Show filters* by default'), value: showFiltersOpenByDefault === true},
    {key: 'hide', text: withBold('*Hide filters* by default'), value: showFiltersOpenByDefault !== true},
  ]

  // The text typed as the spreadsheet ID goes through `googleIDIn` first, and the box then shows
  // what was stored. Columns that fail `canBeFilter` aren't offered, since `toggle` uses the
  // column's name as a key. The filter display is a radio group whose key is turned into a
  // boolean: 'show' stores true, 'hide' stores false.
  return (
    <View style={styles.settings}>
      <InputBox
        header="Google Spreadsheet ID"
        autoCapitalize="none"
        value={googleSheetID}
        onChangeText={text => edit.change({googleSheetID: googleIDIn(text)})}
      />
      {googleSheetID === Glob.get('exampleGoogleSheetID') ? (
        <Text style={styles.help}>
          <Text style={styles.bold}>This is an example Spreadsheet.</Text>
          {link(' You can explore it here. ')}
          To connect this to your own data, create a Google Spreadsheet, make it public, and then paste its ID and name
          here.
        </Text>
      ) : (
        <Text style={styles.help}>
          To edit the data, {link('open this Spreadsheet')} and navigate to the "{googleSheetName}" tab.
        </Text>
      )}
      <InputBox
        header="Google Sheet Tab Name"
        value={googleSheetName}
        onChangeText={text => edit.change({googleSheetName: text})}
      />
      <Text style={styles.help}>
        {withBold(
          'This must be *the exact name* of the Sheet tab you want to pull data from (a.k.a. the name of the tab within your Spreadsheet)',
        )}
      </Text>
      {columns.length > 0 ? (
        <>
          <FieldHeading text="Filters (optional)" style={styles.heading} />
          <Text style={styles.help}>Your users will be able to filter by any column you enable.</Text>
          <Multiselect
            items={columns.filter(canBeFilter).map(key => ({key, text: key, value: filters[key] === true}))}
            onToggle={toggle}
          />
          {Object.values(filters).includes(true) ? (
            <>
              <Text style={styles.display}>Filter Display</Text>
              <Multiselect
                radio
                label="Filter Display"
                items={displays}
                onToggle={key => edit.change({showFiltersOpenByDefault: key === 'show'})}
              />
            </>
          ) : null}
        </>
      ) : null}
      <Button text="✓ Done" small color={palette.textSecondary} style={styles.done} onPress={edit.close} />
    </View>
  )
}

const styles = StyleSheet.create({
  settings: {width: '90%', alignSelf: 'center'},
  help: {marginTop: 8, lineHeight: 20, color: palette.textBody},
  link: {textDecorationLine: 'underline'},
  bold: {fontWeight: 'bold'},
  heading: {marginTop: 24},
  display: {marginTop: 16, marginBottom: 6, fontSize: 16, fontWeight: 'bold'},
  done: {marginTop: 24},
})
