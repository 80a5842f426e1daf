/*
 * Turns a subscription into row texts with `subscriptionRow` and passes the children and the press
 * handler on to the shared card.
 */
import type {Subscription} from '#/core/paymentRecords'
import type {ChildrenByID} from './ChildChip'
import {RowCard} from './RowCard'
import {subscriptionRow} from './rows'

type Props = {subscription: Subscription; childrenByID: ChildrenByID; onPress: () => void}

export const SubscriptionItem = ({subscription, ...card}: Props) => (
  <RowCard row={subscriptionRow(subscription)} {...card} />
)
