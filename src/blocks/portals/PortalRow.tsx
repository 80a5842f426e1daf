import {StyleSheet, View} from 'react-native'
import {isHiddenFromAll} from '#/core/portals'
import type {Portal} from '#/core/records'
import type {ReloadPortals} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {headingColorOnWhite} from '#/ui/appColors'
import {useButtonFill} from '#/ui/background'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnWhite, blackOrWhiteOn} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'

type MoveableProps = {
  portal?: Portal
  showPortalType?: boolean
  index?: number
  isActive?: boolean
  isMoving?: boolean
  /** Renders this text as the heading of a section, instead of a screen. */
  inactiveHeader?: string
}

type Props = MoveableProps & {
  /**
   * The kind of row:
   * - `edit`: a tap opens the screen's editor
   * - `pressable`: a tap calls `onPressProp`
   * - `add`: a button that creates a new screen
   * - `move`: a row of a list that can be reordered
   * - `inactiveHeader`: the heading of a section in such a list
   */
  type?: 'edit' | 'pressable' | 'add' | 'move' | 'inactiveHeader'
  onUpdatePortal?: ReloadPortals
  onPressProp?: () => void
}

/** A row for one screen of the app. */
export function PortalRow({type = 'edit', onUpdatePortal, onPressProp, ...props}: Props) {
  const navigation = useNavigation()
  const {portal, showPortalType} = props
  if (type === 'add') {
    const createScreen = () => navigation.push('editPortal', {isNew: true, portalTypeName: 'Web', onUpdatePortal})
    return <AddPortalButton onPress={createScreen} />
  }
  if (type === 'move' || type === 'inactiveHeader') return <MoveablePortalRow {...props} />
  if (!portal) return null

  const isHidden = isHiddenFromAll(portal)
  const edit = () => {
    const portalTypeName = Util.portalTypeToDetails(portal.portalType).name
    navigation.push('editPortal', {portalMetadata: {...portal}, portalTypeName, onUpdatePortal})
  }
  return (
    <Touchable
      activeOpacity={isHidden ? 0.3 : 0.6}
      style={[styles.row, isHidden && styles.faint]}
      onPress={type === 'edit' ? edit : onPressProp}
    >
      <PortalName portal={portal} />
      <View style={[styles.end, {flex: showPortalType && portal.portalType !== 'dynamic' ? 1 : 0.5}]}>
        {isHidden ? (
          <Icon set="MaterialCommunityIcons" name="eye-off-outline" size={30} color={Glob.get('gray')} />
        ) : (
          showPortalType && <PortalTypeName portalType={portal.portalType} />
        )}
      </View>
    </Touchable>
  )
}

function AddPortalButton({onPress}: {onPress: () => void}) {
  const fill = useButtonFill()
  const color = blackOrWhiteOn(fill.backgroundColor)
  return (
    <Touchable style={[styles.row, styles.add, fill]} onPress={onPress}>
      <Icon set="MaterialCommunityIcons" name="file-plus-outline" size={22} color={color} />
      <Text style={[styles.addText, {color}]}>Make New Screen</Text>
    </Touchable>
  )
}

/** A row of a list that can be reordered. The list itself handles dragging. */
function MoveablePortalRow({portal, showPortalType, index, isActive = true, isMoving, inactiveHeader}: MoveableProps) {
  if (inactiveHeader) {
    return <Text style={[styles.heading, {color: headingColorOnWhite()}]}>{inactiveHeader}</Text>
  }
  if (!portal) return null
  return (
    <View style={styles.numbered}>
      <Text style={styles.number}>{isActive ? `${index}.` : ''}</Text>
      <View style={[styles.row, styles.moveable, !isActive && styles.faint, isMoving && styles.raised]}>
        <PortalName portal={portal} />
        {showPortalType ? (
          <View style={[styles.end, {flex: 1}]}>
            <PortalTypeName portalType={portal.portalType} />
          </View>
        ) : null}
      </View>
    </View>
  )
}

function PortalName({portal}: {portal: Portal}) {
  const colors = Rex.getConfig()?.colors
  return (
    <View style={styles.start}>
      <View style={styles.icon}>
        <Icon
          icon={portal.icon || portal.imgName}
          iconURL={portal.iconURL}
          size={24}
          color={asTextOnWhite(colors?.primary)}
        />
      </View>
      <Text numberOfLines={2} style={[styles.name, {color: asTextOnWhite(colors?.button)}]}>
        {portal.txtName}
      </Text>
    </View>
  )
}

/** The type of a screen: coloured for web pages, omitted for custom screens, the most common type. */
function PortalTypeName({portalType}: {portalType?: string}) {
  if (portalType === 'dynamic') return null
  const isWebPage = portalType === 'webNav' || portalType === 'webStatic'
  return (
    <Text style={{fontSize: 12, color: isWebPage ? asTextOnWhite(Rex.getConfig()?.colors?.primary) : Glob.get('gray')}}>
      {Util.portalTypeToDetails(portalType).name.toUpperCase()}
    </Text>
  )
}

const styles = StyleSheet.create({
  row: {
    width: '92%',
    height: 50,
    alignSelf: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    marginVertical: 4,
    paddingHorizontal: 15,
    borderRadius: 15,
    backgroundColor: 'white',
    ...shadow(0.15, 10),
  },
  faint: {opacity: 0.5},
  start: {flex: 2, flexDirection: 'row', alignItems: 'center'},
  icon: {width: 35, height: 35, marginRight: 10, alignItems: 'center', justifyContent: 'center'},
  name: {flexShrink: 1, fontSize: 18},
  end: {flexDirection: 'row', justifyContent: 'flex-end'},

  add: {justifyContent: 'center'},
  addText: {marginLeft: 10, fontSize: 18, fontWeight: 'bold'},

  heading: {marginVertical: 4, marginHorizontal: 16, padding: 15, fontSize: 26},
  numbered: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', paddingRight: 16},
  number: {width: '8%', paddingRight: 5, textAlign: 'right', fontSize: 12, color: Glob.get('gray')},
  moveable: {flexShrink: 1},
  raised: {width: '98%', ...shadow(0.3, 10)},
})
