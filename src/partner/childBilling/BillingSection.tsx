import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import type {ListedMember} from '#/core/records'
import {useChildPayers} from '#/people/useChildPayers'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {FoldingCard} from '#/ui/FoldingCard'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {combineReads, type ReadResult} from '#/ui/reading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {ChildBills} from './ChildBills'
import {ChildPayer} from './ChildPayer'

type Props = {
  child: Child
  members: ReadResult<ListedMember[]>
  /** Called after bills have changed. */
  onUpdateChild?: () => void
  onUpdatePaymentProfile?: (userID: string) => void
}

async function createCustomer(userID: string) {
  const request = Database.stripeConnectedAccountFetchCustomer({userID, createCustomerIfDoesntExist: true})
  const {success, message} = await request.catch(error => {
    // This request can be repeated safely, since it creates a customer only if there is none. So if there is no
    // response, show the message for failed reads: it doesn't ask the admin to check whether the request worked.
    throw error instanceof NoResponseError ? new NoResponseError('readFailed', error) : error
  })
  if (success === false) throw new RefusedError(message)
}

/** The child's payer, and everything that was billed for the child. */
export function BillingSection({child, members, onUpdateChild, onUpdatePaymentProfile}: Props) {
  const navigation = useNavigation()
  const childID = child.id
  const payers = useChildPayers(members)
  const [assignment, setAssignment] = useState<'saving' | 'ended' | null>(null)
  const payerID = payers.value?.[childID]?.billingUserID
  const payer = members.value?.find(({uid}) => uid === payerID)
  const payerData = combineReads([payers, members])

  const assign = async (userID: string) => {
    Analytics.logEvent('touch_wfChildDetails_updatePaymentProfile', {childID, userID})
    setAssignment('saving')
    // The payment processor sends invoices only to its customers. So the member becomes a customer first, and is then
    // stored as the payer.
    const isDone = await save(Database.setWFChildBillingUserID(childID, userID, createCustomer(userID)), {
      title: 'Error',
      errorMessage: "The payment profile couldn't be updated. Please try again.",
    })
    if (isDone) onUpdatePaymentProfile?.(userID)
    // Reads the members again: the new payer may have become a customer just now, or may have left the app before.
    void members.refetchSilently()
    setAssignment('ended')
    // The buttons to bill and to change the payer return after 2 seconds, so that the admin notices who pays now.
    setTimeout(() => setAssignment(null), 2000)
  }
  const openPayer = (user: ListedMember) => {
    Analytics.logEvent('touch_wfChildDetails_paymentProfilePress', {userID: user.uid, childID})
    navigation.push('manageUser', {user, onUserUpdated: () => void members.refetch()})
  }

  return (
    <FoldingCard title="Billing" startOpen arrowDirection="right">
      {payerData.isLoading || payerData.failure ? (
        <LoadingOrErrorView wait={payerData} isInline />
      ) : (
        <ChildPayer
          payer={payer}
          members={members.value ?? []}
          assignment={assignment}
          onAssign={userID => void assign(userID)}
          onOpen={openPayer}
        />
      )}
      <ChildBills
        child={child}
        payer={payerData.isLoading || payerData.failure ? undefined : (payer ?? null)}
        canBill={!assignment}
        onUpdate={onUpdateChild}
      />
      <View style={styles.note}>
        <Text style={styles.noteText}>
          {`Note: This shows all billing data associated with ${child.first_name ?? ''}, including any payment history from previous payment profiles, if relevant.`}
        </Text>
      </View>
    </FoldingCard>
  )
}

const styles = StyleSheet.create({
  note: {
    marginTop: 8,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderLeftWidth: 3,
    borderLeftColor: palette.borderStrong,
    backgroundColor: palette.paleBackground,
  },
  noteText: {fontSize: 13, color: palette.cardTextMuted},
})
