import {StyleSheet, View} from 'react-native'
import {range} from '#/core/lists'
import type {GlobalConfig, Portal} from '#/core/records'
import {BlurView} from '#/device/BlurView'
import {Glob} from '#/services/Glob'
import {shadow} from '#/ui/Style'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {PortalTile} from './PortalTile'
import {SortableGrid} from './SortableGrid'

type Props = {
  portals: Portal[]
  config: GlobalConfig | null
  onArrange: (portals: Portal[]) => void
  onRemove: (portal: Portal) => void
  viewHeight?: number
  showBackgroundBlur?: boolean
}

const {width, height} = Glob.get('dimensions')
const rowHeight = (Glob.deviceHasiPhoneXDimensions() ? 0.1232 : 0.154) * height * 1.6

/** All tiles of a home screen in one grid, to rearrange or remove them. */
export function TileSorter({
  portals,
  config,
  onArrange,
  onRemove,
  viewHeight = 0.85 * height,
  showBackgroundBlur = true,
}: Props) {
  const unlessRowsMoved = useLayoutShiftGuard(portals.length)
  const byName = new Map(portals.map(portal => [portal.navName, portal]))
  const portalsOf = (navNames: string[]) => navNames.flatMap(navName => byName.get(navName) ?? [])

  return (
    <View style={[styles.area, {height: viewHeight}]}>
      <SortableGrid
        ids={portals.map(({navName}) => navName)}
        width={0.85 * width}
        viewHeight={viewHeight}
        rowHeight={rowHeight}
        backdrop={showBackgroundBlur ? <PageBackdrops count={Math.ceil(portals.length / 6)} /> : null}
        onDrop={navNames => onArrange(portalsOf(navNames))}
        renderTile={navName =>
          portalsOf([navName]).map(portal => (
            <PortalTile
              key={navName}
              portal={portal}
              config={config}
              disabled
              badge="remove"
              onPressBadge={unlessRowsMoved(() => onRemove(portal))}
              style={styles.tile}
            />
          ))
        }
      />
    </View>
  )
}

/** A blurred panel behind each group of six tiles: these are on the same page of the home screen. */
const PageBackdrops = ({count}: {count: number}) => (
  <View style={styles.panels}>
    {range(count).map(page => (
      <View key={page} style={styles.panel}>
        <BlurView intensity={50} style={StyleSheet.absoluteFill} />
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  area: {width: 0.9 * width, alignSelf: 'center', alignItems: 'center'},
  tile: {transform: [{scale: 0.8}]},
  panels: {position: 'absolute', top: 0, alignSelf: 'center', gap: 10},
  panel: {width: 0.8 * width, height: 3 * rowHeight - 10, borderRadius: 8, overflow: 'hidden', ...shadow(0.5, 5)},
})
