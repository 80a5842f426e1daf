import {StyleSheet, View} from 'react-native'
import {shortAge} from '#/core/childAge'
import {iconIDs} from '#/core/icons'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import {Icon} from './icons/Icon'
import {PersonAvatar} from './PersonAvatar'
import {Text} from './Text'
import {Touchable} from './Touchable'

type Props = {
  child: Child
  /** Keyed by id. */
  classrooms?: Record<string, {name?: string} | undefined>
  onPress?: () => void
  /** Omits the padding and the line below. */
  unstyledContainer?: boolean
}

/** A child of the connected school. */
export function ChildCard({child, classrooms = {}, onPress, unstyledContainer}: Props) {
  const {birth_date, classroom_ids} = child
  const Container = onPress ? Touchable : View
  const rooms = (classroom_ids ?? []).map(id => classrooms[id]?.name || id).filter(Boolean)

  return (
    <Container style={[styles.row, !unstyledContainer && styles.padded]} onPress={onPress}>
      <PersonAvatar person={child} size={40} fontSize={16} style={styles.picture} />
      <View style={{flex: 1}}>
        <Text style={styles.name}>{wfFullName(child)}</Text>
        <View style={styles.details}>
          <Detail icon={iconIDs['cake-variant-outline']} text={shortAge(birth_date)} />
          {rooms.length ? <Detail icon={iconIDs['human-male-board']} text={rooms.join(', ')} /> : null}
        </View>
      </View>
    </Container>
  )
}

const Detail = ({icon, text}: {icon: string; text: string}) => (
  <View style={styles.detail}>
    <Icon icon={icon} size={12} color="#6c757d" />
    <Text style={styles.detailText}>{text}</Text>
  </View>
)

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center'},
  padded: {
    paddingVertical: 12,
    paddingHorizontal: 5,
    marginBottom: 10,
    borderBottomWidth: 1,
    borderBottomColor: '#f0f0f0',
  },
  picture: {borderWidth: 0, marginRight: 12},
  name: {fontSize: 16, fontWeight: '600', color: '#212529', marginBottom: 4},
  details: {flexDirection: 'row', flexWrap: 'wrap', marginTop: 2},
  detail: {flexShrink: 1, flexDirection: 'row', alignItems: 'center', marginRight: 12, marginBottom: 2},
  detailText: {fontSize: 12, color: '#6c757d', marginLeft: 4, flexShrink: 1},
})
