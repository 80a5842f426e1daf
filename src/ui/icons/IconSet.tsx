import {memo, useDeferredValue, useMemo, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {range} from '#/core/lists'
import {searchItems} from '#/core/search'
import {Glob} from '#/services/Glob'
import {palette} from '#/ui/palette'
import {SearchBar} from '../SearchBar'
import {Style} from '../Style'
import {Text} from '../Text'
import {Touchable} from '../Touchable'
import {TouchableLink} from '../TouchableLink'
import {iconCatalogue} from './catalogue'
import {Icon} from './Icon'
import {pickerIconColor} from './pickerIconColor'

type Props = {
  query: string
  onSearch: (query: string) => void
  onSelect?: (uuid: string) => void
  /** Called when the user wants to upload an image instead. */
  onSetCustomIcon: () => void
}

const selectableIcons = iconCatalogue.filter(({hiddenInPicker}) => !hiddenInPicker)
const count = selectableIcons.length.toLocaleString()

const {fullWidth, height} = Glob.get('dimensions')
const columns = Math.floor(fullWidth / 70)
const rowHeight = 62
const viewHeight = 0.33 * height
const rowsInView = Math.ceil(viewHeight / rowHeight)

/** All selectable icons, with a search field. */
export function IconSet({query, onSearch, onSelect, onSetCustomIcon}: Props) {
  const deferredQuery = useDeferredValue(query)
  const icons = useMemo(() => searchItems(selectableIcons, deferredQuery, 'iconName'), [deferredQuery])
  return (
    <>
      <Text style={styles.hint}>
        Pick from {count} icons below or{' '}
        <TouchableLink type="button" text="set a custom icon" onPress={onSetCustomIcon} />.
      </Text>
      <SearchBar
        placeholder="Search"
        initialText={query}
        onChangeText={onSearch}
        isSearching={deferredQuery !== query}
        customWidth="90%"
        customStyle={{backgroundColor: pickerIconColor()}}
      />
      <View style={styles.area}>
        {icons.length > 0 ? (
          <Grid key={deferredQuery} icons={icons} onSelect={onSelect} />
        ) : (
          <View style={styles.empty}>
            <Text style={Style.get('headerText')}>No icons found.</Text>
            <Text style={styles.hint}>
              None of our {count} icons matched your search.{'\n'}Try searching for a different, similar term.
            </Text>
          </View>
        )}
      </View>
    </>
  )
}

type GridProps = {icons: typeof selectableIcons; onSelect?: (uuid: string) => void}

/**
 * Renders the visible rows and a few around them. A `LongList` can't be used, since this is inside a scrolling page.
 */
function Grid({icons, onSelect}: GridProps) {
  const [top, setTop] = useState(0)
  const rows = Math.ceil(icons.length / columns)
  const first = Math.max(top - rowsInView, 0)
  return (
    <ScrollView
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={50}
      onScroll={({nativeEvent}) => setTop(Math.floor(nativeEvent.contentOffset.y / rowHeight))}
    >
      <View style={{height: rows * rowHeight}}>
        {range(Math.min(3 * rowsInView, rows - first)).map(n => (
          <Row key={first + n} icons={icons} index={first + n} onSelect={onSelect} />
        ))}
      </View>
    </ScrollView>
  )
}

const Row = memo(function Row({icons, index, onSelect}: GridProps & {index: number}) {
  const color = pickerIconColor()
  return (
    <View style={[styles.row, {top: index * rowHeight}]}>
      {icons.slice(index * columns, (index + 1) * columns).map(({uuid, iconName}) => (
        <View key={uuid} style={styles.cell}>
          <Touchable style={styles.icon} accessibilityLabel={iconName} onPress={() => onSelect?.(uuid)}>
            <Icon icon={uuid} size={20} color={color} />
          </Touchable>
        </View>
      ))}
    </View>
  )
})

const styles = StyleSheet.create({
  hint: {marginTop: 10, fontSize: 16, textAlign: 'center', color: palette.textBody},
  area: {width: '100%', maxWidth: 0.9 * fullWidth, height: viewHeight, marginTop: 10},
  empty: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  row: {position: 'absolute', width: '100%', height: rowHeight, flexDirection: 'row'},
  cell: {width: `${100 / columns}%`, alignItems: 'center', justifyContent: 'center'},
  icon: {
    width: 50,
    height: 50,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'white',
    boxShadow: '0 0 4px rgba(0, 0, 0, 0.2)',
  },
})
