/*
 * Shows a data feed's markers in the screen editor. An end marker is just a bar with a hint. A
 * start marker looks up its rows in `DataFeedsContext` and shows either its settings, while its
 * state is "open", or a card that sums up the connected sheet. Leaving the settings reloads the
 * sheets, and the new rows come back through the same context.
 */
import {use} from 'react'
import {StyleSheet, View} from 'react-native'
import type {DataFeedMarker} from '#/core/blocks'
import {haptics} from '#/device/haptics'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import type {EditorProps} from '../editing/editorProps'
import {DataFeedSettings} from './DataFeedSettings'
import {DataFeedsContext, feedKeyOf} from './dataFeeds'

/**
 * Editor for the two blocks that mark the start and the end of a data feed. The start marker has the settings of the
 * feed, the end marker has none.
 */
export function DataFeedEditor({item, edit, state}: EditorProps<DataFeedMarker>) {
  const {rows, reload} = use(DataFeedsContext)
  if (!item.isStart)
    return (
      <Bar arrow="arrow-up" text="Everything in this section above will repeat for every row in the Google Sheet" />
    )

  // A marker without a spreadsheet ID or tab name has no key, and the empty string used instead
  // matches no feed, since keys contain a hyphen. Failed, unloaded and unnamed sheets all become
  // an empty list here.
  const sheet = rows[feedKeyOf(item) ?? ''] ?? []
  if (state === 'open') {
    // Replaces the `close` that the settings call, because the spreadsheet ID or tab name may have
    // changed while they were open. The copy of `edit` passed below keeps its other functions.
    const close = () => {
      haptics.selection()
      reload()
      edit.close()
    }
    return <DataFeedSettings item={item} edit={{...edit, close}} columns={Object.keys(sheet[0] ?? {})} />
  }
  // The column names and the example both come from this row: {Name: 'Ada', Role: 'Cook'} is shown
  // as {{Name}}, {{Role}} and as "Ada", "Cook". Without a first row, the card shows the message
  // about the connection instead.
  const [firstRow] = sheet
  return (
    <View style={styles.card}>
      <Button
        text="Edit Data Source"
        small
        color={palette.textSecondary}
        disabled={state === 'locked'}
        onPress={() => {
          haptics.selection()
          edit.open()
        }}
      />
      {firstRow ? (
        <>
          <Text style={styles.centred}>{`Google Sheet connected! 🙌 It has ${sheet.length} rows.`}</Text>
          <Text style={styles.centred}>
            <Text style={styles.bold}>Available Columns:</Text>
            {`\n${Object.keys(firstRow)
              .map(column => `{{${column}}}`)
              .join(', ')}`}
          </Text>
          <Text style={styles.centred}>
            <Text style={styles.bold}>Example Row:</Text>
            {`\n${Object.values(firstRow)
              .map(cell => `"${cell}"`)
              .join(', ')}`}
          </Text>
        </>
      ) : (
        <Text style={styles.centred}>
          We're having trouble connecting to your Google Sheet 😕 Try editing the data source.
        </Text>
      )}
      <Bar arrow="arrow-down" text="Everything in this section below will repeat for every row in the Google Sheet" />
    </View>
  )
}

/**
 * The caller picks the arrow's direction: up for the end marker, down for the start marker, so
 * that both point at the blocks that repeat.
 */
const Bar = ({arrow, text}: {arrow: string; text: string}) => (
  <View style={styles.bar}>
    <Icon set="MaterialCommunityIcons" name={arrow} size={24} color={palette.textBody} />
    <Text style={styles.barText}>{text}</Text>
    <Icon set="MaterialCommunityIcons" name={arrow} size={24} color={palette.textBody} />
  </View>
)

const styles = StyleSheet.create({
  card: {width: '95%', alignSelf: 'center', paddingTop: 10, gap: 10, borderRadius: 10, backgroundColor: '#eee'},
  centred: {paddingHorizontal: 12, textAlign: 'center'},
  bold: {fontWeight: 'bold'},
  bar: {
    width: '95%',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 12,
    borderRadius: 10,
    backgroundColor: '#ddd',
  },
  barText: {flex: 1, fontWeight: 'bold', textAlign: 'center'},
})
