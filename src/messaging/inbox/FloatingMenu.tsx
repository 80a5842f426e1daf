import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {useBottomInset} from '#/device/insets'
import {Analytics} from '#/services/Analytics'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FloatingActionButton} from '#/ui/FloatingActionButton'
import {Icon} from '#/ui/icons/Icon'
import {blackOrWhiteOn} from '#/ui/readable'
import {useClosedByBack} from '#/ui/useClosedByBack'

/** An entry of the menu. `event` is the name of the analytics event for a tap. */
type Choice = {text: string; icon: string; event: string; onPress: () => void}
type Props = {choices: Choice[]; label: string; icon: {set: string; name: string}; onToggle: () => void}

/** A round button that opens a menu above it. */
export function FloatingMenu({choices, label, icon, onToggle}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const [isClosing, setIsClosing] = useState(false)
  const {set, name} = isOpen ? {set: 'Ionicons', name: 'chevron-down'} : icon
  const toggle = () => {
    setIsClosing(isOpen)
    setIsOpen(!isOpen)
  }
  return (
    <>
      <FloatingActionButton
        label={isOpen ? 'Close' : label}
        isOpen={isOpen}
        icon={<Icon set={set} name={name} size={34} color={blackOrWhiteOn(Rex.getConfig()?.colors?.button)} />}
        onPress={() => {
          onToggle()
          toggle()
        }}
      />
      {isOpen || isClosing ? (
        <Choices choices={choices} isClosing={isClosing} onClose={toggle} onClosed={() => setIsClosing(false)} />
      ) : null}
    </>
  )
}

type ChoicesProps = {choices: Choice[]; isClosing: boolean; onClose: () => void; onClosed: () => void}

function Choices({choices, isClosing, onClose, onClosed}: ChoicesProps) {
  // `onClose` toggles the menu, so it would open a menu that is just closing.
  useClosedByBack(() => isClosing || onClose())
  const progresses = useRef(choices.map(() => new Animated.Value(0))).current
  const notifyClosed = useEffectEvent(onClosed)
  const marginBottom = useBottomInset()

  useEffect(() => {
    const options = {useNativeDriver, isInteraction: false}
    const fromBottom = progresses.toReversed()
    const animations = isClosing
      ? fromBottom.map(progress => Animated.timing(progress, {toValue: 0, duration: 100, ...options}))
      : fromBottom.map(progress => Animated.spring(progress, {toValue: 1, mass: 0.6, ...options}))
    Animated.stagger(30, animations).start(({finished}) => {
      if (finished && isClosing) notifyClosed()
    })
  }, [isClosing, progresses])

  return (
    <View style={[styles.choices, {marginBottom}]}>
      {choices.map(({text, icon, event, onPress}, index) => {
        const progress = progresses[index]
        const translateY = progress?.interpolate({inputRange: [0, 1], outputRange: [34, 0]}) ?? 0
        return (
          <Animated.View key={text} style={{opacity: progress, transform: [{translateY}, {scale: progress ?? 1}]}}>
            <Button
              text={text}
              icon={icon}
              small
              style={styles.choice}
              onPress={() => {
                if (isClosing) return
                Analytics.logEvent(event)
                onPress()
                onClose()
              }}
            />
          </Animated.View>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  choices: {position: 'absolute', zIndex: 9, right: 25, bottom: 125, alignItems: 'flex-end', gap: 4},
  choice: {width: 290},
})
