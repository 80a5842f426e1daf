import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {shortList} from './texts'

/** Lists who liked a post or will attend an event. A tap shows all names. */
export function ReactionNames({label, names}: {label: string; names: string[]}) {
  const [isOpen, setIsOpen] = useState(false)
  if (names.length === 0) return null
  const {text, others} = shortList(names)
  return (
    <Touchable style={styles.line} disabled={isOpen || !others} onPress={() => setIsOpen(true)}>
      <Text style={styles.text}>
        {label}
        {isOpen ? names.join(', ') : text}
        {isOpen ? null : <Text style={styles.others}>{others}</Text>}
      </Text>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  line: {alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center'},
  text: {fontSize: 13, color: '#5f666d'},
  others: {textDecorationLine: 'underline'},
})
