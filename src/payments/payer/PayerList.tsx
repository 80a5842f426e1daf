/*
 * Builds a card of the payer's overview from a list of entries, with a PayerItem for each. The
 * caller decides what an entry says through `textsOf` and what a press does through `onOpen`, so
 * one component serves invoices, subscriptions and history.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {EntryTexts} from '#/money/EntryRow'
import {childIDOf} from '#/money/purchases'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import type {Wait} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import type {ChildrenByID} from '../ChildChip'
import {PayerItem} from './PayerItem'

type Props<Entry> = {
  title: string
  icon: string
  /**
   * Handed to TitledCard unchanged; this component doesn't look at it.
   */
  wait: Wait
  /**
   * Shown in the given order, so sorting and shortening are up to the caller. Ids serve as keys
   * and must be unique.
   */
  entries: Entry[]
  textsOf: (entry: Entry) => EntryTexts
  /** In place of the entries when there are none. */
  empty: string
  /**
   * Passed through to each row, which looks up the child's id in it.
   */
  ownChildren: ChildrenByID
  onOpen: (entry: Entry) => void
  /** Ways to see more. */
  children?: ReactNode
}

/** One card of the payer's overview. */
export const PayerList = <Entry extends Invoice | Subscription | HistoryEntry>({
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
  <TitledCard title={title} icon={<Icon set="MaterialIcons" name={icon} size={24} color={palette.text} />} wait={wait}>
    <View>
      {entries.map(entry => (
        <PayerItem
          key={entry.id}
          texts={textsOf(entry)}
          childID={childIDOf(entry)}
          ownChildren={ownChildren}
          onPress={() => onOpen(entry)}
        />
      ))}
    </View>
    {entries.length === 0 ? <Text style={styles.empty}>{empty}</Text> : null}
    {children}
  </TitledCard>
)

const styles = StyleSheet.create({empty: {fontSize: 15, color: palette.quiet}})
