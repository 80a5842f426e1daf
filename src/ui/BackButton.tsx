import {StyleSheet} from 'react-native'
import {Glob} from '#/services/Glob'
import {barButtonIconSize} from './barSizes'
import {Icon} from './icons/Icon'
import {Touchable} from './Touchable'
import {useNavigation} from './useNavigation'

type BackButtonProps = {type?: string; onPress?: () => void; color?: string}

const size = barButtonIconSize(Glob.get('dimensions').fullWidth)

/** Calls `onPress`, then always goes back. */
export function BackButton({type, onPress, color = 'white'}: BackButtonProps) {
  const navigation = useNavigation()
  return (
    <Touchable
      activeOpacity={1}
      accessibilityLabel="Go back"
      style={styles.area}
      onPress={() => {
        onPress?.()
        navigation.goBack()
      }}
    >
      <Icon set="Ionicons" name={type === 'down' ? 'chevron-down' : 'chevron-back'} size={size} color={color} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  area: {width: '100%', height: '100%', paddingLeft: 10, alignItems: 'flex-start', justifyContent: 'center'},
})
