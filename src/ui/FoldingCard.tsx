import {useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {Icon} from './icons/Icon'
import {palette} from './palette'
import type {Wait} from './reading'
import {Style} from './Style'
import {type CardProps, CardTitle, TitledCard} from './TitledCard'
import {Touchable} from './Touchable'

type Props = CardProps & {
  startOpen?: boolean
  /** Makes the card controlled, for screens that open it themselves or remember whether it was open. */
  isOpen?: boolean
  onToggle?: (isOpen: boolean) => void
  /**
   * Direction of the arrow while the card is closed: "down" turns up when it opens; "right", as in menus, turns down.
   */
  arrowDirection?: 'down' | 'right'
}

/** Placeholder for a closed card while its content loads. It has the same height. Shows the error if loading fails. */
export const FoldingCardSkeleton = ({wait, ...title}: CardProps & {wait: Wait}) =>
  wait.failure ? (
    <TitledCard {...title} wait={wait} />
  ) : (
    <View aria-busy style={Style.get('card')}>
      <View style={styles.title}>
        <CardTitle {...title} />
        <ActivityIndicator
          accessibilityLabel="Loading"
          size="small"
          color={palette.textSecondary}
          style={styles.spinner}
        />
      </View>
    </View>
  )

/** A card whose title toggles its content. */
export function FoldingCard({
  startOpen = false,
  isOpen,
  onToggle,
  arrowDirection = 'down',
  children,
  style,
  ...title
}: Props) {
  const [isOpenedHere, setIsOpenedHere] = useState(startOpen)
  const isExpanded = isOpen ?? isOpenedHere
  const toggle = () => {
    setIsOpenedHere(!isExpanded)
    onToggle?.(!isExpanded)
  }

  return (
    <View style={[Style.get('card'), {gap: 12}, style]}>
      <Touchable aria-expanded={isExpanded} style={styles.title} onPress={toggle}>
        <CardTitle {...title} />
        <Icon
          set="Feather"
          name="chevron-down"
          size={24}
          color={palette.textSecondary}
          style={arrowStyles[arrowDirection][isExpanded ? 'open' : 'closed']}
        />
      </Touchable>
      {isExpanded ? children : null}
    </View>
  )
}

const rotated = (rotate: string) => ({transform: [{rotate}]})

const arrowStyles = {
  down: {closed: undefined, open: rotated('180deg')},
  right: {closed: rotated('-90deg'), open: undefined},
}

const styles = StyleSheet.create({
  // Extends the touch area of the title to the edges of the card.
  title: {flexDirection: 'row', alignItems: 'center', gap: 10, margin: -20, padding: 20},
  spinner: {width: 24, height: 26},
})
