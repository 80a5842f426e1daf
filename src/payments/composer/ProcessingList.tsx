/*
 * Shows a billing run in a modal: a progress bar, counts, and a row for each account with its
 * outcome. The rows come from the billing run, and a row without a result is still in progress.
 * The counts and the reasons for failures are derived from the rows on each render, so there is no
 * second state to keep in step. Once onClose is given, the reasons and the button to go on appear.
 */
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {pluralize} from '#/core/text'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {LongList} from '#/ui/LongList'
import {Modal} from '#/ui/Modal'
import {palette} from '#/ui/palette'
import {asTextOnWhite, visibleColorOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {composerAccent} from './accent'
import {PayerLine} from './PayerLine'
import type {Row as BilledRow} from './useBilling'
import type {Payers} from './usePayers'

type Props = {
  rows: BilledRow[]
  payers: Payers
  /** Missing while the billing run is in progress: the list can't be closed then. */
  onClose?: () => void
}

/**
 * The functions for the key and the content of a row stand outside the component and get nothing
 * but the row, so the index and the payers have to travel in it.
 */
type Row = BilledRow & {index: number; payers: Payers}

/** Progress of a billing run over several accounts, with the result of each. */
export function ProcessingList({rows, payers, onClose}: Props) {
  // Any result counts as done, whether it is a success, a refused payment or a failure.
  const doneCount = rows.filter(({result}) => result).length
  // Rows that have no result or no failure add nothing. A refused payment without a failure isn't
  // in this list either, so it counts neither as "not billed" nor in the number on the button.
  const failures = rows.flatMap(({result}) => result?.failure ?? [])
  const unansweredCount = failures.filter(failure => failure.unanswered).length
  // Unanswered failures are counted apart, since their outcome isn't known. With 10 rows, 8
  // results and 3 failures, one of them unanswered, the text is "8 of 10 done, 2 not billed, 1 not
  // known yet".
  const failedCount = failures.length - unansweredCount
  // If no failed account is visible without scrolling, the reasons are shown above the list.
  const reasons = rows.slice(0, visibleCount).some(({result}) => result?.failure)
    ? []
    : failures.map(({message}) => message)
  const title = `Processing ${rows.length} Invoices`
  return (
    <Modal transparent animationType="fade" label={title} onRequestClose={() => onClose?.()}>
      <View style={styles.backdrop}>
        <View style={styles.card}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <View style={styles.track}>
            <View
              style={[
                styles.progressBar,
                {
                  width: `${(100 * doneCount) / rows.length}%`,
                  backgroundColor: visibleColorOn('white', composerAccent()),
                },
              ]}
            />
          </View>
          <Text role="status" style={styles.progress}>
            {doneCount} of {rows.length} done{failedCount > 0 ? `, ${failedCount} not billed` : ''}
            {unansweredCount > 0 ? `, ${unansweredCount} not known yet` : ''}
          </Text>
          {onClose
            ? [...new Set(reasons)].map(reason => (
                <Text
                  key={reason}
                  style={[
                    styles.reason,
                    {color: asTextOnWhite(statusIcons[failedCount > 0 ? 'failed' : 'unanswered'].color)},
                  ]}
                >
                  {reason}
                </Text>
              ))
            : null}
          <LongList
            rows={rows.map((row, index) => ({...row, index, payers}))}
            rowKey={rowKey}
            renderRow={renderRow}
            scrollerStyle={styles.list}
            style={styles.rows}
          />
          {onClose ? <Button text={`Go on with ${pluralize(failures.length, 'account')}`} onPress={onClose} /> : null}
        </View>
      </View>
    </Modal>
  )
}

/** Number of rows that are visible without scrolling. */
const visibleCount = 5
/**
 * The position is unique in the list and holds as long as the order of the rows stays the same.
 */
const rowKey = ({index}: Row) => String(index)

/**
 * Icons use these colors as they are. Text in the same color goes through asTextOnWhite first.
 */
const statusIcons = {
  done: {icon: 'check-circle', color: palette.green},
  failed: {icon: 'error', color: '#E53E3E'},
  unanswered: {icon: 'help', color: '#F59E0B'},
}

/**
 * Called only for rows without a failure, whose message is shown instead. A refused payment is
 * tested before earlier billing, so it wins if both apply.
 */
function stateOf(result: BilledRow['result']) {
  if (!result) return 'Processing...'
  if (result.isPaymentRefused) return 'Payment refused'
  // An earlier attempt has billed this account, without the admin's latest changes.
  return result.outdated.length > 0 ? 'Billed before' : 'Success!'
}

function renderRow({account, result, payers}: Row) {
  const {failure, isPaymentRefused} = result ?? {}
  // The order matters: an unanswered failure is a failure too, so it has to be tested first or it
  // would be shown as failed. A refused payment shares the icon of a failure. Without a result
  // there is no icon, and the spinner is shown.
  const statusIcon =
    result && statusIcons[failure?.unanswered ? 'unanswered' : failure || isPaymentRefused ? 'failed' : 'done']
  const color = statusIcon && asTextOnWhite(statusIcon.color)
  return (
    <View style={styles.row}>
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.name}>
          {account.name}
        </Text>
        {statusIcon ? (
          <Icon set="MaterialIcons" name={statusIcon.icon} size={20} color={statusIcon.color} />
        ) : (
          <ActivityIndicator
            accessibilityLabel="Loading"
            size="small"
            color={visibleColorOn('white', composerAccent())}
          />
        )}
        {failure ? null : <Text style={[styles.state, {color}]}>{stateOf(result)}</Text>}
      </View>
      <PayerLine account={account} payers={payers} unknownPayerText="Parent" />
      {failure ? <Text style={[styles.message, {color}]}>{failure.message}</Text> : null}
    </View>
  )
}

/**
 * Read once, when the module is loaded, because the styles below are created then as well.
 */
const {width, height} = Glob.get('dimensions')

/**
 * On a screen of 400 by 800, the card is 368 wide and at most 640 high. The list may shrink and
 * scroll within that height, which leaves room for the title and the button.
 */
const styles = StyleSheet.create({
  backdrop: {flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.5)'},
  card: {
    width: 0.92 * width,
    maxHeight: 0.8 * height,
    gap: 12,
    padding: 20,
    borderRadius: 16,
    backgroundColor: 'white',
  },
  title: {fontSize: 19, fontWeight: 'bold', textAlign: 'center', color: palette.cardTitle},
  track: {height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: palette.border},
  progressBar: {height: 6, borderRadius: 3},
  progress: {fontSize: 14, textAlign: 'center', color: palette.cardText},
  reason: {fontSize: 14, lineHeight: 19, textAlign: 'center'},
  list: {flexGrow: 0, flexShrink: 1, flexBasis: 'auto', maxHeight: 400},
  rows: {paddingBottom: 0},
  row: {gap: 4, paddingVertical: 12, borderTopWidth: 1, borderTopColor: palette.borderLight},
  head: {minHeight: 20, flexDirection: 'row', alignItems: 'center', gap: 6},
  name: {flex: 1, fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  state: {fontSize: 13, color: palette.cardTextMuted},
  message: {fontSize: 13, lineHeight: 18},
})
