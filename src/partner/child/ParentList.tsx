import {StyleSheet, View} from 'react-native'
import {rolesText} from '#/core/childTexts'
import {iconIDs} from '#/core/icons'
import {wfFullName} from '#/core/names'
import type {PartnerUser} from '#/core/partnerRecords'
import type {ListedMember} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {PersonSkeleton} from '#/ui/PersonSkeleton'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {type Reading, useRead} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {PartnerAvatar} from '../PartnerAvatar'
import {childParents} from './childParents'

type Props = {
  childID: number
  parentIDs?: number[]
  members: Reading<ListedMember[]>
}

/** The child's parents. Those who are members of the app can be tapped to open their member screen. */
export function ParentList({childID, parentIDs, members}: Props) {
  const navigation = useNavigation()
  const parents = useRead(() => childParents(parentIDs), [parentIDs])

  const open = (parent: PartnerUser, user: ListedMember) => {
    Analytics.logEvent('touch_wfChildDetails_parentPress', {parentID: parent.id, userID: user.uid, childID})
    const reload = () => void Promise.all([members.refetch(), parents.refetch()])
    navigation.push('manageUser', {user, onUserUpdated: reload})
  }
  return (
    <TitledCard title="Parents/Guardians">
      {parents.isLoading ? (
        <View aria-busy style={styles.list}>
          <Placeholder />
          <Placeholder />
        </View>
      ) : parents.failure ? (
        <LoadingOrErrorView wait={parents} isInline />
      ) : parents.value?.length ? (
        <View style={styles.list}>
          {parents.value.map(parent => {
            const member = members.value?.find(({wfIDs}) => Number(wfIDs?.wfUserID) === parent.id)
            return <ParentCard key={parent.id} parent={parent} onPress={member && (() => open(parent, member))} />
          })}
        </View>
      ) : (
        <Text style={styles.detail}>No parent information available</Text>
      )}
    </TitledCard>
  )
}

const Placeholder = () => (
  <View style={styles.card}>
    <PersonSkeleton />
  </View>
)

function ParentCard({parent, onPress}: {parent: PartnerUser; onPress?: () => void}) {
  const roles = rolesText(parent.roles)
  const color = asTextOnWhite(Glob.get('primaryColor'))
  const Card = onPress ? Touchable : View
  return (
    <Card style={styles.card} onPress={onPress}>
      <PartnerAvatar person={parent} size={40} />
      <View style={styles.words}>
        <Text style={styles.name}>{wfFullName(parent)}</Text>
        {roles ? <Text style={styles.detail}>{roles}</Text> : null}
        {onPress ? (
          <View style={styles.joined}>
            <Icon icon={iconIDs['check-circle']} size={12} color={color} />
            <Text style={[styles.joinedText, {color}]}>Joined the app</Text>
          </View>
        ) : null}
      </View>
    </Card>
  )
}

const styles = StyleSheet.create({
  list: {gap: 10},
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderRadius: 12,
    backgroundColor: palette.paleBackground,
  },
  words: {flex: 1, gap: 2},
  name: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  detail: {fontSize: 14, color: palette.cardTextMuted},
  joined: {flexDirection: 'row', alignItems: 'center', gap: 4},
  joinedText: {fontSize: 13},
})
