import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import type {GlobalConfig, Portal} from '#/core/records'
import {Icon} from '#/ui/icons/Icon'
import {visibleColorOn} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {Touchable} from '#/ui/Touchable'
import {Tile} from './Tile'

type Props = {
  portal: Portal
  config: GlobalConfig | null
  disabled?: boolean
  /** The button at the corner of the tile. */
  badge?: 'add' | 'remove'
  onPressBadge?: () => void
  onPress?: () => void
  onPressIn?: () => void
  onLongPress?: () => void
  style?: StyleProp<ViewStyle>
}

/** A tile for a screen of the app. Its badge adds the screen to the home screen or removes it. */
export function PortalTile({portal, badge, onPressBadge, style, ...tile}: Props) {
  const background = tile.config?.colors?.background
  const badgeColor = visibleColorOn(background, 'white')
  return (
    <View style={[styles.tile, style]}>
      <Tile title={portal.txtName} icon={portal.icon || portal.imgName} iconURL={portal.iconURL} {...tile} />
      {badge ? (
        <Touchable
          activeOpacity={0.7}
          accessibilityLabel={`${badge === 'add' ? 'Add' : 'Remove'} ${portal.txtName}`}
          style={[styles.badge, {backgroundColor: background}]}
          onPress={onPressBadge}
        >
          <View style={badge === 'remove' && badgeColor === 'white' && styles.faint}>
            <Icon set="MaterialIcons" name={`${badge}-circle`} size={45} color={badgeColor} />
          </View>
        </Touchable>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  tile: {flexShrink: 1},
  badge: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 50,
    height: 50,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    ...shadow(0.3, 10),
  },
  faint: {opacity: 0.6},
})
