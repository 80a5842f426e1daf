import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {NavBarButton} from '#/ui/NavBarButton'
import {WFLogoIcon} from '#/ui/WFLogoIcon'

const size = Math.min(0.08 * Glob.get('dimensions').width, Glob.deviceHasTabletDimensions() ? 42 : 34)

/** Links accounts of the connected school with members. The logo spins while this is pending. */
export const LinkAccountsButton = ({isLinking, onPress}: {isLinking: boolean; onPress: () => void}) => (
  <NavBarButton
    type="custom"
    label="Link Wrenfield accounts"
    onPress={onPress}
    customContent={
      <View style={styles.badge}>
        <WFLogoIcon size={size - 10} spinning={isLinking} />
      </View>
    }
  />
)

const styles = StyleSheet.create({
  badge: {
    width: size,
    height: size,
    borderRadius: size / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#f0f0f0',
  },
})
