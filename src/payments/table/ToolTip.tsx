import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {BlurView} from '#/device/BlurView'
import {Glob} from '#/services/Glob'
import {Lottie} from '#/ui/Lottie'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import badge from '#resources/animations/hintBadge.json'

/** A badge at the corner of a card. Pressing it shows a hint. */
export function ToolTip({text}: {text: string}) {
  const [isShown, setIsShown] = useState(false)
  return (
    <View style={styles.place}>
      {isShown ? (
        <BlurView intensity={40} style={styles.bubble}>
          <Text role="status" style={styles.text}>
            {text}
          </Text>
        </BlurView>
      ) : null}
      <Touchable
        accessibilityLabel="Hint"
        aria-expanded={isShown}
        style={styles.badge}
        onPress={() => setIsShown(!isShown)}
      >
        <Lottie source={badge} autoPlay loop speed={2} />
      </Touchable>
    </View>
  )
}

const color = Glob.get('vantiloColor')

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    top: -10,
    left: 4,
    right: -10,
    flexDirection: 'row',
    justifyContent: 'flex-end',
    alignItems: 'flex-start',
    pointerEvents: 'box-none',
  },
  badge: {width: 40, height: 40},
  bubble: {
    flexShrink: 1,
    maxWidth: 300,
    // Begins below the card's amount, which stays visible.
    marginTop: 60,
    padding: 10,
    borderWidth: 1,
    borderColor: color,
    borderRadius: 10,
    backgroundColor: 'rgba(255, 255, 255, 0.9)',
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  text: {fontSize: 13, lineHeight: 18, color},
})
