import {type ReactNode, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {actionColor} from '#/money/actionColor'
import {amountWithSeparators} from '#/money/amounts'
import {EntryRow, type EntryTexts} from '#/money/EntryRow'
import {MoreToggle} from '#/money/MoreToggle'
import {Icon} from '#/ui/icons/Icon'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import type {Reading} from '#/ui/reading'
import {Text} from '#/ui/Text'

type Props<Entry> = {
  icon: string
  title: string
  entries: Reading<Entry[]>
  centsOf: (entry: Entry) => number
  textsOf: (entry: Entry) => EntryTexts
  onPress: (entry: Entry) => void
  /** What one entry is called, for example "invoice". */
  noun: string
  loadingText: string
  emptyText: string
  onToggle: (expanding: boolean, count: number) => void
}

const initialCount = 3

/** Invoices, subscriptions or payments for a child. Only the first few are shown until the user expands the list. */
export function BillList<Entry extends {id: string}>(props: Props<Entry>) {
  const {icon, title, entries, centsOf, textsOf, onPress, noun, loadingText, emptyText, onToggle} = props
  const [showsAll, setShowsAll] = useState(false)
  const allEntries = entries.value ?? []
  const total = allEntries.reduce((sum, entry) => sum + centsOf(entry), 0)
  const accent = asTextOnWhite(actionColor())

  const toggle = () => {
    onToggle(!showsAll, allEntries.length)
    setShowsAll(!showsAll)
  }
  const content = (): ReactNode => {
    // With a failure, `LoadingOrErrorView` shows the error and a button to try again.
    if (entries.failure) return <LoadingOrErrorView wait={entries} isInline />
    if (entries.isLoading) {
      return (
        <View aria-busy style={styles.loading}>
          <ActivityIndicator aria-hidden size="small" color={accent} />
          <Text style={styles.quiet}>{loadingText}</Text>
        </View>
      )
    }
    if (allEntries.length === 0) return <Text style={styles.quiet}>{emptyText}</Text>
    return (
      <View>
        {(showsAll ? allEntries : allEntries.slice(0, initialCount)).map(entry => (
          <EntryRow key={entry.id} {...textsOf(entry)} onPress={() => onPress(entry)} />
        ))}
      </View>
    )
  }
  return (
    <View style={styles.list}>
      <View style={styles.heading}>
        <Icon icon={icon} size={18} color={palette.cardTextMuted} />
        <Text style={styles.title}>{total > 0 ? `${title} • ${amountWithSeparators(total)}` : title}</Text>
      </View>
      {content()}
      <MoreToggle hiddenCount={allEntries.length - initialCount} noun={noun} isExpanded={showsAll} onPress={toggle} />
    </View>
  )
}

const styles = StyleSheet.create({
  list: {gap: 8, marginTop: 8},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  loading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  quiet: {fontSize: 14, fontStyle: 'italic', color: palette.cardTextMuted},
})
