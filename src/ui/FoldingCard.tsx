import {useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {Icon} from './icons/Icon'
import type {Wait} from './reading'
import {Style} from './Style'
import {type CardProps, CardTitle, TitledCard} from './TitledCard'
import {Touchable} from './Touchable'

type Props = CardProps & {
  startOpen?: boolean
  /** For a screen that opens and closes it itself, or remembers it longer than it is shown. */
  isOpen?: boolean
  onToggle?: (isOpen: boolean) => void
  /** Where the arrow points while it is closed: down, then it turns up, or right, as in menus, then it turns down. */
  arrow?: 'down' | 'right'
}

/** A placeholder of the same height while the content loads. After a failure it says what went wrong. */
export const FoldingCardToCome = ({wait, ...title}: CardProps & {wait: Wait}) =>
  wait.failure ? (
    <TitledCard {...title} wait={wait} />
  ) : (
    <View aria-busy style={Style.get('card')}>
      <View style={styles.title}>
        <CardTitle {...title} />
        <ActivityIndicator accessibilityLabel="Loading" size="small" color="#555" style={styles.spinner} />
      </View>
    </View>
  )

/** A card whose title shows and hides the rest. */
export function FoldingCard({startOpen = false, isOpen, onToggle, arrow = 'down', children, style, ...title}: Props) {
  const [openedHere, setOpenedHere] = useState(startOpen)
  const open = isOpen ?? openedHere
  const toggle = () => {
    setOpenedHere(!open)
    onToggle?.(!open)
  }

  return (
    <View style={[Style.get('card'), {gap: 12}, style]}>
      <Touchable aria-expanded={open} style={styles.title} onPress={toggle}>
        <CardTitle {...title} />
        <Icon set="Feather" name="chevron-down" size={24} color="#555" style={turns[arrow][open ? 'open' : 'closed']} />
      </Touchable>
      {open ? children : null}
    </View>
  )
}

const turned = (rotate: string) => ({transform: [{rotate}]})

const turns = {
  down: {closed: undefined, open: turned('180deg')},
  right: {closed: turned('-90deg'), open: undefined},
}

const styles = StyleSheet.create({
  // The title can be tapped up to the edges of the card.
  title: {flexDirection: 'row', alignItems: 'center', gap: 10, margin: -20, padding: 20},
  spinner: {width: 24, height: 26},
})
