import {useMemo} from 'react'
import type {Subscription} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import type {SchoolChild} from '#/people/connectedSchool'
import {Analytics} from '#/services/Analytics'
import {useNavigation} from '#/ui/useNavigation'
import type {Readings} from './useBillingData'

type Options = {
  readings: Pick<Readings, 'members' | 'paymentMethods'>
  reloadAll: () => void
  toggleSelected: (childID: number) => void
  toggleExpanded: (key: string) => void
}

const log = (action: string, details: object) => Analytics.logEvent(`touch_commerceBillingTable_${action}`, details)

/** The actions of the rows. They are memoized, so that they don't cause rows to re-render. */
export function useRowActions({readings, reloadAll, toggleSelected, toggleExpanded}: Options) {
  const navigation = useNavigation()
  const reloadMembers = readings.members.refetch
  const reloadPaymentMethods = readings.paymentMethods.refetch
  return useMemo(() => {
    const openMember = (user: ListedMember, reload: () => void) =>
      navigation.push('manageUser', {
        user,
        onUserUpdated: reload,
        async onUserDeleted(_uid, removal) {
          await removal
          reloadAll()
        },
      })
    return {
      toggleSelected,
      toggleExpanded,
      openChild({id: childID}: SchoolChild) {
        log('childPress', {childID})
        navigation.push('wfChildDetails', {childID, onUpdateChild: reloadAll, onUpdatePaymentProfile: reloadAll})
      },
      openAccount(member: ListedMember) {
        log('accountPress', {userEmail: member.email})
        openMember(member, reloadAll)
      },
      openProfile(payer: ListedMember) {
        log('paymentProfilePress', {userEmail: payer.email})
        openMember(payer, reloadMembers)
      },
      openPaymentMethod(payer: ListedMember, rowType: string) {
        log('paymentMethodPress', {userEmail: payer.email, rowType})
        openMember(payer, () => {
          void reloadMembers()
          void reloadPaymentMethods()
        })
      },
      openSubscription(subscription: Subscription) {
        log('subscriptionPress', {subscriptionID: subscription.id})
        navigation.push('commerceSubscriptionDetails', {subscription, onSubscriptionUpdated: reloadAll})
      },
    }
  }, [navigation, reloadAll, reloadMembers, reloadPaymentMethods, toggleSelected, toggleExpanded])
}

export type RowActions = ReturnType<typeof useRowActions>
