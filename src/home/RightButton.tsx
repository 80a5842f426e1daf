import type {Customer} from '#/core/paymentRecords'
import {Analytics} from '#/services/Analytics'
import {NavBarButton} from '#/ui/NavBarButton'
import {useNavigation} from '#/ui/useNavigation'
import type {rightButtonKind} from './rightButtonKind'

type Props = {
  kind: ReturnType<typeof rightButtonKind>
  /** Set while the app has no screens that could be arranged. */
  isFaint: boolean
  customer?: Customer
  onCustomize?: () => void
  onFinish?: () => void
}

/** The button at the right end of the home screen's bar. */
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
