import type {Navigation} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Icon} from './icons/Icon'
import {Touchable} from './Touchable'

type Props = {navigation?: Navigation; type?: string; onPress?: () => void; color?: string}

const size = Math.min(0.07 * Glob.get('dimensions').fullWidth, Glob.deviceHasTabletDimensions() ? 42 : 26)

/** Does what its screen asks and always goes back. */
export const BackButton = ({navigation, type, onPress, color = 'white'}: Props) => (
  <Touchable
    activeOpacity={1}
    accessibilityLabel="Go back"
    style={{flex: 1, paddingLeft: 10, justifyContent: 'center'}}
    onPress={() => {
      onPress?.()
      navigation?.goBack()
    }}
  >
    <Icon set="Ionicons" name={type === 'down' ? 'chevron-down' : 'chevron-back'} size={size} color={color} />
  </Touchable>
)
