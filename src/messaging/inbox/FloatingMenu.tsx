import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import {useNativeDriver} from '#/device/animation'
import {useBottomInset} from '#/device/insets'
import {Analytics} from '#/services/Analytics'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FloatingActionButton} from '#/ui/FloatingActionButton'
import {Icon} from '#/ui/icons/Icon'
import {readableOn} from '#/ui/readable'
import {useClosedByBack} from '#/ui/useClosedByBack'

/** An entry of the menu. `event` is the name of the analytics event for a tap. */
type Choice = {text: string; icon: string; event: string; open: () => void}
type Props = {choices: Choice[]; label: string; icon: {set: string; name: string}; onToggle: () => void}

/** A round button that opens a menu above it. */
export function FloatingMenu({choices, label, icon, onToggle}: Props) {
  const [isOpen, setIsOpen] = useState(false)
  const [isLeaving, setIsLeaving] = useState(false)
  const {set, name} = isOpen ? {set: 'Ionicons', name: 'chevron-down'} : icon
  const toggle = () => {
    setIsLeaving(isOpen)
    setIsOpen(!isOpen)
  }
  return (
    <>
      <FloatingActionButton
        label={isOpen ? 'Close' : label}
        isOpen={isOpen}
        icon={<Icon set={set} name={name} size={34} color={readableOn(Rex.getConfig()?.colors?.button)} />}
        onPress={() => {
          onToggle()
          toggle()
        }}
      />
      {isOpen || isLeaving ? (
        <Choices choices={choices} isLeaving={isLeaving} close={toggle} onLeft={() => setIsLeaving(false)} />
      ) : null}
    </>
  )
}

type ChoicesProps = {choices: Choice[]; isLeaving: boolean; close: () => void; onLeft: () => void}

function Choices({choices, isLeaving, close, onLeft}: ChoicesProps) {
  useClosedByBack(() => isLeaving || close())
  const steps = useRef(choices.map(() => new Animated.Value(0))).current
  const left = useEffectEvent(onLeft)
  const marginBottom = useBottomInset()

  useEffect(() => {
    const calm = {useNativeDriver, isInteraction: false}
    const lastFirst = steps.toReversed()
    const moves = isLeaving
      ? lastFirst.map(step => Animated.timing(step, {toValue: 0, duration: 100, ...calm}))
      : lastFirst.map(step => Animated.spring(step, {toValue: 1, mass: 0.6, ...calm}))
    Animated.stagger(30, moves).start(({finished}) => {
      if (finished && isLeaving) left()
    })
  }, [isLeaving, steps])

  return (
    <View style={[styles.choices, {marginBottom}]}>
      {choices.map(({text, icon, event, open}, at) => {
        const step = steps[at]
        const translateY = step?.interpolate({inputRange: [0, 1], outputRange: [34, 0]}) ?? 0
        return (
          <Animated.View key={text} style={{opacity: step, transform: [{translateY}, {scale: step ?? 1}]}}>
            <Button
              text={text}
              icon={icon}
              small
              style={styles.choice}
              onPress={() => {
                Analytics.logEvent(event)
                open()
                close()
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
