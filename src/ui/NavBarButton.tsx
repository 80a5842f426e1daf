import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Icon} from './icons/Icon'
import {Touchable} from './Touchable'

type Props = {data?: {icon?: string}; onPress?: () => void; position?: 'left' | 'right'}

const size = Math.min(0.07 * Glob.get('dimensions').width, Glob.deviceHasTabletDimensions() ? 42 : 26)

export const NavBarButton = ({data = {}, onPress, position = 'right'}: Props) => (
  <Touchable
    onPress={onPress}
    accessibilityLabel={data.icon}
    style={{
      flex: 1,
      justifyContent: 'center',
      paddingHorizontal: 15,
      alignItems: position === 'left' ? 'flex-start' : 'flex-end',
    }}
  >
    <Icon icon={data.icon} size={size} color={Rex.getConfig()?.colors?.navbarText ?? 'white'} />
  </Touchable>
)
