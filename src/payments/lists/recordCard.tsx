import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Icon} from '#/ui/icons/Icon'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {combineReads, type Wait} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {CardTitle} from '#/ui/TitledCard'
import type {LoadableChildren} from '../ChildChip'
import {DetailAction} from '../details/DetailAction'
import {searchRecords} from '../searchRecords'
import {Total} from '../Total'
import type {CardPart} from './CardPage'
import type {RecordKind} from './kinds'
import {RecordRow} from './RecordRow'
import type {Records} from './useRecords'

export type Card<Entry> = {
  title: string
  kind: RecordKind<Entry>
  records: Records<Entry>
  childrenByID: LoadableChildren
  /** The total of all records, including those that aren't listed. */
  total?: {label: string; cents?: number; wait: Wait}
  onOpen: (entry: Entry) => void
  /** Analytics event, logged when the user loads all records. */
  viewAllEvent: string
}

/**
 * A card with a list of records. It shows the first page, or all records and a search field once the user has asked for
 * them.
 */
export function recordCard<Entry extends {id: string}>(card: Card<Entry>): CardPart[] {
  const {title, kind, records, childrenByID, total, onOpen, viewAllEvent} = card
  const {entries, isComplete, isLoading, isReload, pageSize, query, setQuery} = records
  const heading = (
    <CardTitle title={title} icon={<Icon set="MaterialIcons" name={kind.icon} size={24} color={palette.cardText} />} />
  )

  if (isLoading) {
    const content = (
      <View style={[styles.band, styles.first, styles.last]}>
        {heading}
        <kind.Skeleton />
      </View>
    )
    // An empty space below the skeletons keeps the height of the list while it reloads. So admins who settle one
    // invoice after the other stay at their scroll position.
    const spacerHeight = isReload ? Math.max(entries.length - 3, 0) * maxRowHeight : 0
    return [
      {key: title, content},
      {key: `${title} spacer`, content: <View style={{height: spacerHeight}} />},
    ]
  }

  const viewAll = () => {
    Analytics.logEvent(viewAllEvent)
    records.load({isComplete: true})
  }
  const wait = total ? combineReads([records, total.wait]) : records
  const visibleEntries = isComplete ? searchRecords(entries, query, kind.searchTextsOf) : entries
  // Whether to show the button that loads all records. Lists with `emptyText` offer it as soon as there is a record,
  // other lists only if the first page is full.
  const hasMore = !isComplete && entries.length >= (kind.emptyText ? 1 : pageSize)
  return [
    {
      key: title,
      content: (
        <View style={[styles.band, styles.first]}>
          {heading}
          {total && !total.wait.failure ? <Total label={total.label} cents={total.cents} /> : null}
          {wait.failure ? <LoadingOrErrorView wait={wait} isInline /> : null}
          {isComplete ? (
            <SearchBar placeholder={kind.searchPlaceholder} customStyle={styles.search} onChangeText={setQuery} />
          ) : null}
        </View>
      ),
    },
    ...visibleEntries.map(entry => ({
      key: `${title} ${entry.id}`,
      content: (
        <View style={styles.band}>
          <RecordRow entry={entry} rowOf={kind.rowOf} childrenByID={childrenByID} onPress={() => onOpen(entry)} />
        </View>
      ),
    })),
    {
      key: `${title} end`,
      content: (
        <View style={[styles.band, styles.last]}>
          {entries.length === 0 && !records.failure && kind.emptyText ? (
            <Text style={styles.empty}>{kind.emptyText}</Text>
          ) : null}
          {hasMore ? <DetailAction text={kind.viewAllText} icon="expand-more" onPress={viewAll} /> : null}
        </View>
      ),
    },
  ]
}

const maxRowHeight = 170

const edge = {borderColor: palette.border}
const radius = 20

const styles = StyleSheet.create({
  band: {...edge, paddingHorizontal: 16, borderLeftWidth: 1, borderRightWidth: 1, backgroundColor: 'white'},
  first: {
    gap: 12,
    marginTop: 10,
    paddingTop: 20,
    paddingBottom: 12,
    borderTopWidth: 1,
    borderTopLeftRadius: radius,
    borderTopRightRadius: radius,
  },
  last: {
    marginBottom: 10,
    paddingBottom: 20,
    borderBottomWidth: 1,
    borderBottomLeftRadius: radius,
    borderBottomRightRadius: radius,
  },
  search: {width: '100%', maxWidth: '100%', marginTop: 0},
  empty: {fontSize: 15, color: palette.cardTextMuted},
})
