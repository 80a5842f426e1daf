/*
 * Renders a titled card with one pressable row per entry, for invoices, subscriptions or history
 * entries alike. The caller supplies the entries, a function that turns an entry into its texts,
 * and the press handler. The card keeps no state and loads nothing itself; `wait` is passed on to
 * TitledCard.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {actionColor} from '#/money/actionColor'
import {EntryRow, type EntryTexts} from '#/money/EntryRow'
import {childIDOf} from '#/money/purchases'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import type {Wait} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {ChildChip, type ChildrenByID} from '../ChildChip'

/**
 * The type parameter ties `entries`, `textsOf` and `onOpen` together, so a handler for invoices
 * can't be combined with a list of subscriptions.
 */
type Props<Entry> = {
  title: string
  icon: string
  wait: Wait
  /**
   * Rows are keyed by the entry's id, so ids must be unique within one list.
   */
  entries: Entry[]
  textsOf: (entry: Entry) => EntryTexts
  /** Shown if there are no entries. */
  empty: string
  /** The payer's children, by id. An entry for another child doesn't show whom it is for. */
  ownChildren: ChildrenByID
  /**
   * Gets the whole entry, so the caller needn't look it up by id.
   */
  onOpen: (entry: Entry) => void
  /** Buttons to see more. */
  children?: ReactNode
}

/** One card of the payer's overview. */
export const EntryListCard = <Entry extends Invoice | Subscription | HistoryEntry>({
  title,
  icon,
  wait,
  entries,
  textsOf,
  empty,
  ownChildren,
  onOpen,
  children,
}: Props<Entry>) => (
  <TitledCard
    title={title}
    icon={<Icon set="MaterialIcons" name={icon} size={24} color={palette.cardText} />}
    wait={wait}
  >
    <View>
      {entries.map(entry => {
        // Computed once per entry, since both the row and the condition for its badge read it.
        const texts = textsOf(entry)
        // A chip needs an id and a record under that id. With only child 12 in `ownChildren`, an
        // entry for child 15 shows none.
        const childID = childIDOf(entry)
        return (
          <EntryRow key={entry.id} {...texts} onPress={() => onOpen(entry)}>
            {childID && ownChildren[childID] ? (
              <ChildChip childID={childID} childrenByID={ownChildren} color={actionColor()} />
            ) : null}
            {texts.isOverdue ? <Overdue /> : null}
          </EntryRow>
        )
      })}
    </View>
    {entries.length === 0 ? <Text style={styles.empty}>{empty}</Text> : null}
    {children}
  </TitledCard>
)

const Overdue = () => (
  <View style={styles.badge}>
    <Icon set="MaterialIcons" name="warning" size={14} color={palette.red} />
    <Text style={styles.badgeText}>Overdue</Text>
  </View>
)

const styles = StyleSheet.create({
  badge: {flexDirection: 'row', alignItems: 'center', gap: 4},
  badgeText: {fontSize: 13, fontWeight: '600', color: palette.red},
  empty: {fontSize: 15, color: palette.cardTextMuted},
})
