/*
 * Draws a tappable banner with an icon, a short advertisement and an arrow. It neither navigates
 * nor logs anything itself: both are left to `onPress`.
 */
import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

/** Leads from the old billing screen to the new one. */
export const TryNewBillingBanner = ({onPress}: {onPress: () => void}) => (
  <Touchable style={styles.banner} onPress={onPress}>
    <Icon set="MaterialIcons" name="auto-awesome" size={24} color={purple} />
    <View style={styles.words}>
      <Text style={styles.title}>Try the new billing dashboard!</Text>
      <Text style={styles.text}>
        We've redesigned the billing experience with even more functionality in a cleaner, child-centered interface.
      </Text>
    </View>
    <Icon set="MaterialIcons" name="arrow-forward" size={22} color={purple} />
  </Touchable>
)

/**
 * Has to stay above `styles`, which reads it as soon as the module loads. The component above may
 * use it too, since it runs only later, when it is rendered.
 */
const purple = '#5B3FA0'

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginVertical: 10,
    padding: 16,
    borderWidth: 1,
    borderColor: '#D6CCEF',
    borderRadius: 20,
    backgroundColor: '#F3EEFB',
  },
  words: {flex: 1, gap: 4},
  title: {fontSize: 16, fontWeight: 'bold', color: purple},
  text: {fontSize: 14, lineHeight: 20, color: palette.cardText},
})
