import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {fullName} from '#/core/names'
import type {ListedMember} from '#/core/records'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {PartnerAvatar} from '../PartnerAvatar'

type Props = {
  payer?: ListedMember
  members: ListedMember[]
  /**
   * The progress of assigning another payer. It stays "ended" for a moment after success or failure. The button to
   * change the payer returns only after that.
   */
  assignment: 'saving' | 'ended' | null
  onAssign: (userID: string) => void
  /** Opens the payer's member screen. */
  onOpen: (payer: ListedMember) => void
}

/** The child's payer, who can be replaced by any other member. */
export function ChildPayer({payer, members, assignment, onAssign, onOpen}: Props) {
  const [isChoosing, setIsChoosing] = useState(false)
  const accent = asTextOnTint(Rex.getConfig()?.colors?.button)

  return (
    <View style={styles.part}>
      <View style={styles.heading}>
        <Icon icon="person" size={16} color={palette.cardTextMuted} />
        <Text style={styles.title}>Payment Profile</Text>
      </View>
      {assignment === 'saving' ? (
        <View aria-busy style={styles.updating}>
          <WFLogoIcon spinning size={20} color={palette.cardTextMuted} />
          <Text style={styles.quiet}>Updating payment profile...</Text>
        </View>
      ) : isChoosing ? (
        <>
          <Text style={styles.quiet}>
            Select a parent/user to assign them as the payment profile for bills associated with this child:
          </Text>
          <Dropdown
            startOpen
            enableAutocomplete
            flexibleWidth
            placeholder="Search for a user..."
            items={members.map(member => ({value: member.uid, text: `${fullName(member)} (${member.email ?? ''})`}))}
            value={payer?.uid}
            onSelect={userID => {
              setIsChoosing(false)
              onAssign(userID)
            }}
            onCollapse={() => setIsChoosing(false)}
          />
        </>
      ) : payer ? (
        <View style={styles.card}>
          <Touchable style={styles.person} onPress={() => onOpen(payer)}>
            <PartnerAvatar
              person={{id: payer.wfIDs?.wfUserID, first_name: payer.firstName, last_name: payer.lastName}}
              size={40}
            />
            <View style={styles.words}>
              <Text style={styles.name}>{fullName(payer)}</Text>
              <Text style={styles.quiet}>{payer.email}</Text>
            </View>
          </Touchable>
          {assignment ? (
            <Skeleton width={70} height={30} />
          ) : (
            <Button
              text="Change"
              small
              outline
              color={accent}
              style={styles.change}
              onPress={() => setIsChoosing(true)}
            />
          )}
        </View>
      ) : (
        <>
          <Text style={styles.quiet}>No payment profile has been assigned to this child.</Text>
          {assignment ? null : (
            <Button text="Assign Payment Profile" icon={iconIDs.contacts} onPress={() => setIsChoosing(true)} />
          )}
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  part: {gap: 10},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  quiet: {fontSize: 14, color: palette.cardTextMuted},
  updating: {flexDirection: 'row', alignItems: 'center', gap: 8},
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: 12,
    backgroundColor: palette.paleBackground,
  },
  change: {width: 84, minWidth: 84, minHeight: 36, margin: 0},
  person: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10},
  words: {flex: 1, gap: 2},
  name: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
})
