import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {capitalize} from '#/core/text'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {partnerScreenAccent} from '../partnerScreenAccent'
import {SoftButton} from '../SoftButton'
import {shortDate} from '../shortDate'

type SchoolDocument = {id: number; created_at?: string; state?: string}

type Props<Kind> = {
  documents: Kind[]
  /** For example "forms". */
  plural: string
  titleOf: (document: Kind) => string
  onPreview: (document: Kind) => void
  onOpen: (document: Kind) => void
}

const initialCount = 6

/** A list of forms or reports, newest first. */
export function DocumentList<Kind extends SchoolDocument>({
  documents,
  plural,
  titleOf,
  onPreview,
  onOpen,
}: Props<Kind>) {
  const [showsAll, setShowsAll] = useState(false)
  const sorted = [...documents].sort((a, b) => timeOf(b) - timeOf(a))
  return (
    <View style={styles.list}>
      {sorted.slice(0, showsAll ? undefined : initialCount).map(document => {
        const title = titleOf(document)
        return (
          <View key={document.id} style={styles.row}>
            <Touchable style={styles.words} onPress={() => onPreview(document)}>
              <Text style={styles.title}>{title}</Text>
              <View style={styles.facts}>
                <Text style={styles.date}>{shortDate(document.created_at)}</Text>
                {document.state ? <State state={document.state} /> : null}
              </View>
            </Touchable>
            <IconButton
              icon={iconIDs['file-eye-outline']}
              label={`Preview ${title}`}
              onPress={() => onPreview(document)}
            />
            <IconButton icon={iconIDs['external-link']} label={`Open ${title}`} onPress={() => onOpen(document)} />
          </View>
        )
      })}
      {sorted.length > initialCount && !showsAll ? (
        <SoftButton text={`View all ${plural} (${sorted.length})`} onPress={() => setShowsAll(true)} />
      ) : null}
    </View>
  )
}

const timeOf = ({created_at}: SchoolDocument) => (created_at ? new Date(created_at).getTime() : 0)

const IconButton = ({icon, label, onPress}: {icon: string; label: string; onPress: () => void}) => (
  <Touchable accessibilityLabel={label} style={styles.button} onPress={onPress}>
    <Icon icon={icon} size={20} color={asTextOnTint(partnerScreenAccent())} />
  </Touchable>
)

const stateColors = new Map([
  ['accepted', {color: '#155724', backgroundColor: '#d4edda'}],
  ['submitted', {color: '#856404', backgroundColor: '#fff3cd'}],
])

function State({state}: {state: string}) {
  const {color, backgroundColor} = stateColors.get(state) ?? {color: '#2b6a7d', backgroundColor: '#d6f5ff'}
  return (
    <View style={[styles.state, {backgroundColor}]}>
      <Text style={[styles.stateText, {color}]}>{capitalize(state)}</Text>
    </View>
  )
}

/** A row that is still loading. */
export const DocumentSkeleton = () => (
  <View style={styles.row}>
    <View style={[styles.words, {gap: 8}]}>
      <Skeleton width="70%" height={14} />
      <View style={styles.facts}>
        <Skeleton width="35%" height={12} />
        <Skeleton width={64} height={18} />
      </View>
    </View>
    <Skeleton width={44} height={44} radius={10} />
    <Skeleton width={44} height={44} radius={10} />
  </View>
)

const styles = StyleSheet.create({
  list: {gap: 10},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  words: {flex: 1, gap: 5, paddingVertical: 6},
  title: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  facts: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  date: {fontSize: 14, color: palette.cardTextMuted},
  state: {paddingHorizontal: 8, paddingVertical: 2, borderRadius: 10},
  stateText: {fontSize: 12, fontWeight: '600'},
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: palette.paleBackground,
  },
})
