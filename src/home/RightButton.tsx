import type {Customer} from '#/core/paymentRecords'
import {Analytics} from '#/services/Analytics'
import {NavBarButton} from '#/ui/NavBarButton'
import {useNavigation} from '#/ui/useNavigation'
import type {barButton} from './barButton'

type Props = {
  kind: ReturnType<typeof barButton>
  /** While the app has no screens, there is nothing to arrange. */
  isFaint: boolean
  customer?: Customer
  onCustomize?: () => void
  onFinish?: () => void
}

/** The home bar's own button: to arrange the tiles, or to pay. */
export function RightButton({kind, isFaint, customer, onCustomize, onFinish}: Props) {
  const navigation = useNavigation()
  const pay = () => {
    Analytics.logEvent('touch_settings_paymentsCustomerDashboard')
    navigation.push('paymentsCustomerDashboard', {stripeCustomer: customer})
  }
  const buttons = {
    check: {label: 'Done', onPress: onFinish},
    customize: {label: 'Customize', onPress: onCustomize},
    money: {label: 'Payments', onPress: pay},
  }
  const style = {opacity: isFaint ? 0.15 : 1}
  if (!kind) return null
  if (kind === 'loading') return <NavBarButton type="loading" style={style} />
  return <NavBarButton data={{icon: kind}} style={style} {...buttons[kind]} />
}
