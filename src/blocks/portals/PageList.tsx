import {Fragment, type Ref} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {range} from '#/core/lists'
import type {GlobalConfig, Portal} from '#/core/records'
import type {ReloadPortals} from '#/core/routes'
import {layoutAnimationProps} from '#/device/nextLayout'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {lazyComponent} from '#/ui/lazyComponent'
import {openPortal, preloadPortal} from '#/ui/openPortal'
import {useNavigation} from '#/ui/useNavigation'
import {arrangeHome, type HomeOptions} from './arrangeHome'
import {PageScroller, type PagesHandle} from './PageScroller'
import {PortalTile} from './PortalTile'
import {Tile} from './Tile'

/** A screen of the app. `isInactivePortal` marks search results that aren't on the home screen. */
export type ListedPortal = Portal & {isInactivePortal?: boolean}

type Props = HomeOptions & {
  portals: ListedPortal[]
  /** True if the portals are search results. */
  isSearch?: boolean
  /** If true, tiles can be dragged and removed, but not opened. */
  isEditing?: boolean
  /** Leaves less space above the tiles. */
  condense?: boolean
  userHasInactivePortals?: boolean
  userIsAllowedToCustomizeHomeScreen?: boolean
  userIsAllowedToCreatePortals?: boolean
  /** Replaces the app's stored settings in a preview. */
  globalConfigOverride?: GlobalConfig
  onUpdatePortal?: ReloadPortals
  setCurrentPage?: (page: number) => void
  pages?: Ref<PagesHandle>
  toggleCustomizingHomeScreen?: (isFromLongPressingTile: true) => void
  onPressAddToHomeScreen?: () => void
  viewHeight?: number
  showBackgroundBlur?: boolean
}

const TileSorter = lazyComponent(() => import('./TileSorter'))

/** The tiles of a home screen: in pages, or in one grid while they are being arranged. */
export function PageList({portals, globalConfigOverride, ...props}: Props) {
  const navigation = useNavigation()
  const config = globalConfigOverride ?? Rex.getConfig()

  if (props.isEditing) {
    const {viewHeight, showBackgroundBlur} = props
    const remove = (portal: Portal) => {
      // Logs only changes of the member's own home screen.
      if (props.updateUserPortals !== false) {
        Analytics.logEvent('touch_home_removePortal', {key: portal.navName, title: portal.txtName})
      }
      arrangeHome(
        portals,
        portals.filter(({navName}) => navName !== portal.navName),
        props,
      )
    }
    return (
      <TileSorter
        portals={portals}
        config={config}
        onArrange={newOrder => arrangeHome(portals, newOrder, props)}
        onRemove={remove}
        viewHeight={viewHeight}
        showBackgroundBlur={showBackgroundBlur}
      />
    )
  }

  const {onUpdatePortal, toggleCustomizingHomeScreen} = props
  const renderPortal = (portal: ListedPortal) => {
    // `checkRefresh` reloads the home screen.
    const add = portal.isInactivePortal ? () => addToHome(portal, props.checkRefresh) : undefined
    const {restrictedToFeedSubscribers, allowedAccountTypes} = portal
    const open = () =>
      openPortal(navigation, portal, {restrictedToFeedSubscribers, allowedAccountTypes, onUpdatePortal})
    return (
      <PortalTile
        key={portal.navName}
        config={config}
        portal={portal}
        badge={add && 'add'}
        onPressBadge={add}
        onPress={add ?? open}
        onPressIn={add ? undefined : () => preloadPortal(portal)}
        onLongPress={toggleCustomizingHomeScreen && (() => toggleCustomizingHomeScreen(true))}
      />
    )
  }

  const isSquare = config?.portalShape === 'square'
  const tiles = portals.map(renderPortal)
  if (props.userHasInactivePortals && props.userIsAllowedToCustomizeHomeScreen) {
    tiles.push(
      <Tile
        key="add"
        config={config}
        dark
        icon="plus"
        title="Add To Your Home Screen"
        onPress={props.onPressAddToHomeScreen}
      />,
    )
  }
  if (props.userIsAllowedToCreatePortals) {
    tiles.push(
      <Tile
        key="new"
        config={config}
        dark
        icon={iconIDs['file-plus-outline']}
        title="New Screen"
        onPress={() => navigation.push('editPortal', {onUpdatePortal})}
      />,
    )
  }

  return (
    <PageScroller ref={props.pages} onPageChange={props.setCurrentPage} resetKey={props.isSearch && portals}>
      {inGroups(tiles, tilesPerPage).map((page, number) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: pages are identified by their index
        <View key={number} style={styles.page}>
          {inGroups(page, 2).map(row => (
            <Fragment key={row[0]?.key}>
              <View style={[styles.space, props.condense && (isSquare ? styles.less : styles.least)]} />
              <View style={[styles.row, isSquare && styles.shrinking]}>
                {row.map(tile => (
                  // `layoutAnimationProps` lets browsers animate the tile when its position changes.
                  <View key={tile.key} {...layoutAnimationProps(`${tile.key}`)}>
                    {tile}
                  </View>
                ))}
              </View>
            </Fragment>
          ))}
        </View>
      ))}
    </PageScroller>
  )
}

export const tilesPerPage = 6

const inGroups = <Item,>(items: Item[], size: number) =>
  range(Math.ceil(items.length / size)).map(n => items.slice(n * size, (n + 1) * size))

/** Adds a search result to the member's own home screen. */
function addToHome({isInactivePortal, ...portal}: ListedPortal, checkRefresh?: () => void) {
  Analytics.logEvent('touch_home_addPortal', {key: portal.navName, title: portal.txtName})
  const homePortals = Rex.getHomePortals()
  arrangeHome(homePortals, [...homePortals, portal], {checkRefresh})
  Util.alert(`Added ${portal.txtName} to your home screen! ${Util.randomCelebratoryEmoji()}`)
}

const {width, height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  // Leaves space for the page dots.
  page: {width, paddingHorizontal: 0.067 * width, paddingBottom: 30},
  // Shrinks first when a banner is shown.
  space: {flexShrink: 100, height: (Glob.deviceHasiPhoneXDimensions() ? 0.067 : 0.0335) * height},
  less: {height: 0.0335 * height, minHeight: 7},
  // Leaves space for the tiles' shadow.
  least: {height: 7},
  row: {flexDirection: 'row', justifyContent: 'space-between'},
  shrinking: {flexShrink: 1},
})
