import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {filterAllowedPortals} from '#/core/portals'
import type {Portal} from '#/core/records'
import {useBottomInset} from '#/device/insets'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {useScreenView} from '#/ui/useScreenView'
import {arrangeHome} from './arrangeHome'
import {byTitle} from './byTitle'
import {PortalRow} from './PortalRow'

type Props = {
  /** Refreshes the home screen. */
  checkRefresh?: () => void
  /** Screens that aren't offered, by `navName`. */
  portalsToHide?: string[]
  /** If set, offers the screens that this account type may see, instead of those that the member may see. */
  accountType?: string
  initialTitle?: string
  initialSubtitle?: string
  initialActivePortals?: Portal[]
  /** False for a home screen that isn't the member's own: changes are only reported to `onPressAddPortal`. */
  updateUserPortals?: boolean
  onPressAddPortal?: (portals: Portal[], previous: Portal[]) => void
}

/** Lists the screens that aren't on a home screen yet. A tap adds one. */
export function AddPortalsToHomeScreen({
  checkRefresh,
  portalsToHide = [],
  accountType,
  initialTitle = 'Add more to your home screen! ✨',
  initialSubtitle = 'Touch any screen to add it to your personal home screen.',
  initialActivePortals,
  updateUserPortals = true,
  onPressAddPortal,
}: Props) {
  const paddingBottom = 40 + useBottomInset()
  const [title, setTitle] = useState(initialTitle)
  const [homePortals, setHomePortals] = useState(() => initialActivePortals ?? Rex.getHomePortals())
  useScreenView('addPortals')

  const excludedNames = new Set([...portalsToHide, ...homePortals.map(({navName}) => navName)])
  const availablePortals = filterAllowedPortals(Rex.getAllPortals(), accountType)
    .filter(({navName}) => !excludedNames.has(navName))
    .sort(byTitle)

  const unlessRowsMoved = useLayoutShiftGuard(availablePortals.length)
  const add = (portal: Portal) => {
    Analytics.logEvent('touch_addPortals_addPortal', {key: portal.navName, title: portal.txtName})
    const portals = [...homePortals, portal]
    setHomePortals(portals)
    arrangeHome(homePortals, portals, {updateUserPortals, onOrderChanged: onPressAddPortal, checkRefresh})
    setTitle(`Added ${portal.txtName}! ${Util.randomCelebratoryEmoji()}`)
  }

  return (
    <View style={styles.list}>
      <Text role="status" style={[Style.get('headerText'), styles.title]}>
        {title}
      </Text>
      <Text style={styles.subtitle}>
        {availablePortals.length > 0 ? initialSubtitle : 'There are no more screens left to add.'}
      </Text>
      <ScrollView contentContainerStyle={{paddingBottom}}>
        {availablePortals.map(portal => (
          <PortalRow
            key={portal.navName}
            type="pressable"
            portal={portal}
            onPressProp={unlessRowsMoved(() => add(portal))}
          />
        ))}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  list: {width: Glob.get('dimensions').width, height: '100%'},
  title: {marginTop: 15, marginHorizontal: 15, textAlign: 'center'},
  subtitle: {marginVertical: 10, marginHorizontal: 15, textAlign: 'center'},
})
