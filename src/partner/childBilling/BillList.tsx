import {type ReactNode, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {counted} from '#/core/text'
import {roundAmount} from '#/money/amounts'
import {Rex} from '#/services/Rex'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnWhite} from '#/ui/readable'
import type {Wait} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {Waiting} from '#/ui/Waiting'
import type {BillRow} from './childBills'

type Props<Entry> = {
  icon: string
  title: string
  entries: Wait & {value?: Entry[]}
  /** In cents. */
  totalOf: (entries: Entry[]) => number
  rowOf: (entry: Entry) => BillRow
  onPress: (entry: Entry) => void
  /** What one of them is called. */
  noun: string
  loadingText: string
  emptyText: string
  onToggle: (expanding: boolean, count: number) => void
}

const shownAtFirst = 3

/** Bills, subscriptions or payments for a child: the first few, and all of them when asked. */
export function BillList<Entry extends {id: string}>(props: Props<Entry>) {
  const {icon, title, entries, totalOf, rowOf, onPress, noun, loadingText, emptyText, onToggle} = props
  const [showsAll, setShowsAll] = useState(false)
  const all = entries.value ?? []
  const total = totalOf(all)
  const more = all.length - shownAtFirst
  const accent = asTextOnWhite(Rex.getConfig()?.colors?.button || '#4299E1')

  const toggle = () => {
    onToggle(!showsAll, all.length)
    setShowsAll(!showsAll)
  }
  const content = (): ReactNode => {
    if (entries.failure) return <Waiting wait={entries} isPart />
    if (entries.isLoading) {
      return (
        <View aria-busy style={styles.loading}>
          <ActivityIndicator size="small" color={accent} />
          <Text style={styles.quiet}>{loadingText}</Text>
        </View>
      )
    }
    if (all.length === 0) return <Text style={styles.quiet}>{emptyText}</Text>
    return (showsAll ? all : all.slice(0, shownAtFirst)).map(entry => (
      <Row key={entry.id} row={rowOf(entry)} onPress={() => onPress(entry)} />
    ))
  }
  return (
    <View style={styles.list}>
      <View style={styles.heading}>
        <Icon icon={icon} size={18} color="#5D6B7E" />
        <Text style={styles.title}>{total > 0 ? `${title} • ${roundAmount(total)}` : title}</Text>
      </View>
      {content()}
      {more > 0 ? (
        <Touchable style={styles.toggle} aria-expanded={showsAll} onPress={toggle}>
          <Text style={[styles.toggleText, {color: accent}]}>
            {showsAll ? 'Show less' : `+${counted(more, `more ${noun}`)}`}
          </Text>
        </Touchable>
      ) : null}
    </View>
  )
}

function Row({row: {title, detail, amount, isLate, state}, onPress}: {row: BillRow; onPress: () => void}) {
  const late = isLate && styles.lateText
  return (
    <Touchable style={[styles.row, isLate && styles.late]} onPress={onPress}>
      <View style={styles.words}>
        <Text style={styles.name} numberOfLines={1}>
          {title}
        </Text>
        <Text style={[styles.detail, late]}>{detail}</Text>
      </View>
      <View style={styles.sum}>
        <Text style={[styles.amount, late]}>{amount}</Text>
        {state ? (
          <View style={styles.state}>
            <View style={[styles.dot, {backgroundColor: state.color}]} />
            <Text style={styles.detail}>{state.word}</Text>
          </View>
        ) : null}
      </View>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  list: {gap: 8, marginTop: 8},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1, fontSize: 16, fontWeight: '600', color: '#2D3748'},
  loading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  quiet: {fontSize: 14, fontStyle: 'italic', color: '#5D6B7E'},
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: '#F7FAFC',
  },
  late: {backgroundColor: '#FFF5F5', borderLeftWidth: 3, borderLeftColor: '#E53E3E'},
  lateText: {color: '#C53030'},
  words: {flex: 1, gap: 2},
  name: {fontSize: 15, fontWeight: '500', color: '#2D3748'},
  detail: {fontSize: 13, color: '#5D6B7E'},
  sum: {alignItems: 'flex-end', gap: 2},
  amount: {fontSize: 15, fontWeight: '600', color: '#2D3748'},
  state: {flexDirection: 'row', alignItems: 'center', gap: 5},
  dot: {width: 8, height: 8, borderRadius: 4},
  toggle: {alignSelf: 'flex-start', minHeight: 40, justifyContent: 'center', paddingRight: 12},
  toggleText: {fontSize: 14, fontWeight: '600'},
})
