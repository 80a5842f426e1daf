/*
 * Lists the member's children with who pays for each, and lets the member take on a child without
 * a payer. Children and payers are loaded by the parent and arrive as `family`. Pressing the
 * button opens a confirmation; confirming saves the assignment and then reloads the payers, which
 * is what updates the row. If there turn out to be no children, a reason may be shown in place of
 * the card.
 */
import {StyleSheet, View} from 'react-native'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import {useOwnChildren} from '#/people/useOwnChildren'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {appColorOnWhite} from '#/ui/appColors'
import {Button} from '#/ui/Button'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {useBusy} from '#/ui/useBusy'
import type {useOwnFamily} from './useOwnFamily'

type Props = {family: ReturnType<typeof useOwnFamily>}

/** Who pays for each of the member's children. If nobody does, the member can assign themselves. */
export function OwnChildren({family: {children, list, payers}}: Props) {
  const showDialog = useDialog()
  // One busy state serves the whole list, so while an assignment runs, the buttons of the other
  // children show as busy too.
  const assign = useBusy(async (childID: number) => {
    // The result decides only whether success is logged. The reload below follows either way.
    const isAssigned = await save(Database.wfSetSelfAsOwnChildPaymentProfile(childID), {
      title: 'Error',
      errorMessage: 'Failed to assign payment profile. Please try again.',
    })
    if (isAssigned) Analytics.logEvent('success_paymentsCustomerDashboard_assignPaymentProfile', {childID})
    // Reload also after a refusal, since another parent may have been faster.
    await payers.refetch()
  })
  // An empty list means "no children" only after a successful load. While loading or after a
  // failure the card stays, because its `wait` covers those states.
  if (!children.isLoading && !children.failure && list.length === 0) return <NoChildrenReason />

  // Asks before saving, since the member can't undo the assignment without an admin.
  const ask = (child: Child) => {
    // Logged on the press, before the dialog is answered, so it also counts members who then
    // cancel. The success event above counts completed assignments.
    Analytics.logEvent('touch_paymentsCustomerDashboard_assignPayer', {childID: child.id})
    const firstName = nameOf(child)
    showDialog({
      title: `Pay for ${firstName}'s Account?`,
      message: `Assigning yourself as the payment profile means you will be responsible for all future payments for bills associated with ${wfFullName(child)}. Once assigned, you won't be able to un-assign yourself and would need to ask an app admin to change ${firstName}'s payment profile.`,
      cancel: {text: 'Cancel'},
      confirm: {text: 'Assign Myself', color: '#059669', onPress: () => assign.run(child.id)},
    })
  }
  return (
    <TitledCard
      title="Children"
      icon={<Icon set="MaterialIcons" name="people" size={24} color={palette.cardText} />}
      wait={[children, payers]}
    >
      <View>
        {list.map(child => (
          <View key={child.id} style={styles.row}>
            <PersonAvatar person={child} size={40} fontSize={15} color={appColorOnWhite()} style={styles.picture} />
            <View style={styles.words}>
              <Text style={styles.name}>{wfFullName(child)}</Text>
              <Payer payer={payers.value?.[child.id]} name={nameOf(child)} />
            </View>
            {payers.value?.[child.id] === 'nobody' ? (
              <Button
                text="Assign Myself"
                small
                flat
                noMargin
                isBusy={assign.isBusy}
                accessibilityLabel={`Assign Myself to ${nameOf(child)}`}
                style={styles.button}
                onPress={() => ask(child)}
              />
            ) : null}
          </View>
        ))}
      </View>
    </TitledCard>
  )
}

/** Tells parents what to do if the connected school doesn't know them. */
function NoChildrenReason() {
  // This component is mounted only when there are no children, so the member's data isn't read
  // here for other parents. Until it arrives, useOwnChildren gets undefined.
  const member = useRead(() => Database.fetchAllUserData(), [])
  const {wfRefusal} = useOwnChildren(member.value)
  // Without a refusal nothing is rendered, so a member who simply has no children sees neither
  // card nor note.
  return wfRefusal ? <HelpText noteStyle text={wfRefusal} /> : null
}

/**
 * Fits into the sentences where a name would stand: without one, the dialog asks "Pay for this
 * child's Account?". An empty name is replaced as well.
 */
const nameOf = ({first_name}: Child) => first_name || 'this child'

/**
 * A child without an entry in the payers counts as paid for by someone else. Such a row has no
 * button, since that requires exactly 'nobody'.
 */
function Payer({payer = 'another', name}: {payer?: 'nobody' | 'self' | 'another'; name: string}) {
  // A new kind of payer needs an entry here, since destructuring a missing one would throw.
  const {icon, color, text} = {
    nobody: {icon: 'warning', color: '#B45309', text: 'No payment profile assigned'},
    self: {icon: 'check-circle', color: '#15803D', text: `Your payment profile is used for ${name}'s account`},
    another: {
      icon: 'check-circle',
      color: palette.cardTextMuted,
      text: `Someone else's payment profile is used for ${name}'s account`,
    },
  }[payer]
  return (
    <View style={styles.payer}>
      <Icon set="MaterialIcons" name={icon} size={16} color={color} />
      <Text style={[styles.payerText, {color}]}>{text}</Text>
    </View>
  )
}

/**
 * The picture (40), the words (at least 110), the button (120) and two gaps of 12 need 294 points.
 * In a narrower row the button moves to the next line, where its automatic left margin keeps it at
 * the right.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
  picture: {borderWidth: 0},
  // On very narrow phones, the button wraps.
  words: {flex: 1, minWidth: 110, gap: 3},
  name: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  payer: {flexDirection: 'row', gap: 6},
  payerText: {flex: 1, fontSize: 13, lineHeight: 18},
  button: {width: 120, minWidth: 0, minHeight: 36, margin: 0, marginLeft: 'auto'},
})
