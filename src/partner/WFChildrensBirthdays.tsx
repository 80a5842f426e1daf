import {useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {wfFullName} from '#/core/names'
import type {ScreenProps} from '#/core/routes'
import {normalizeForSearch} from '#/core/text'
import {SchoolLoading} from '#/people/SchoolLoading'
import {Database} from '#/services/Database'
import {ListScreen} from '#/ui/ListScreen'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useToday} from '#/ui/useToday'
import {type Birthday, birthdaysByMonth} from './birthdays'
import {NoChildren} from './NoChildren'

type Row = Birthday | {title: string}

const rowKey = (row: Row) => ('title' in row ? row.title : String(row.child.id))

/** The birthdays of the connected school's children, for twelve months from the current one. */
export function WFChildrensBirthdays({navigation}: ScreenProps<'wfChildrensBirthdays'>) {
  const children = useRead(async () => (await Database.wfFetchChildren({onlyCurrent: true})).data ?? [], [])
  const [query, setQuery] = useState('')
  const today = useToday()

  const rows = useMemo((): Row[] => {
    const searchedName = normalizeForSearch(query)
    const matches = (children.value ?? []).filter(child =>
      normalizeForSearch(`${child.first_name ?? ''} ${child.last_name ?? ''}`).includes(searchedName),
    )
    return birthdaysByMonth(matches, new Date(today)).flatMap(({title, birthdays}) => [{title}, ...birthdays])
  }, [children.value, query, today])

  const renderRow = (row: Row) => {
    if ('title' in row) {
      return (
        <Text role="heading" style={styles.month}>
          {row.title}
        </Text>
      )
    }
    const {child, day, text, isToday} = row
    const open = () =>
      navigation.push('wfChildDetails', {childID: child.id, onUpdateChild: () => void children.refetchSilently()})
    return (
      <Touchable style={[styles.card, isToday && styles.today]} onPress={open}>
        <View style={styles.day}>
          <Text style={styles.dayText}>{day}</Text>
        </View>
        <View style={styles.words}>
          <Text style={styles.name}>{wfFullName(child)}</Text>
          <Text style={styles.text}>{text}</Text>
        </View>
      </Touchable>
    )
  }
  return (
    <ListScreen
      title="Upcoming Birthdays"
      outerStyle={styles.page}
      // Only for failures. While the children are loading, `emptyView` shows a spinner.
      wait={children.failure ? children : []}
      header={
        children.value ? (
          <SearchBar placeholder="Search children by name" onChangeText={setQuery} customStyle={styles.search} />
        ) : undefined
      }
      rows={rows}
      rowKey={rowKey}
      renderRow={renderRow}
      emptyView={children.isLoading ? <SchoolLoading /> : <NoChildren />}
      style={styles.list}
    />
  )
}

const styles = StyleSheet.create({
  page: {backgroundColor: '#f0f2f5'},
  search: {marginBottom: 12},
  list: {paddingHorizontal: 16},
  month: {marginTop: 16, marginBottom: 8, fontSize: 20, fontWeight: 'bold', color: '#212529'},
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    marginBottom: 8,
    padding: 12,
    borderWidth: 1,
    borderColor: 'white',
    borderRadius: 12,
    backgroundColor: 'white',
  },
  today: {borderColor: '#D4AF37', backgroundColor: '#FFFBE6'},
  day: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: '#E8ECF2',
  },
  dayText: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
  words: {flex: 1, gap: 2},
  name: {fontSize: 16, fontWeight: '600', color: '#212529'},
  text: {fontSize: 14, color: palette.cardTextMuted},
})
