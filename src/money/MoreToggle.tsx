import {StyleSheet} from 'react-native'
import {pluralize} from '#/core/text'
import {actionColor} from '#/money/actionColor'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {
  /** Number of entries that are hidden at first. */
  hiddenCount: number
  noun: string
  isExpanded: boolean
  onPress: () => void
}

/** A button that shows the remaining entries of a list, and hides them again. */
export const MoreToggle = ({hiddenCount, noun, isExpanded, onPress}: Props) =>
  hiddenCount > 0 ? (
    <Touchable style={styles.toggle} aria-expanded={isExpanded} onPress={onPress}>
      <Text style={[styles.text, {color: asTextOnWhite(actionColor())}]}>
        {isExpanded ? 'Show less' : `+${pluralize(hiddenCount, `more ${noun}`)}`}
      </Text>
    </Touchable>
  ) : null

const styles = StyleSheet.create({
  toggle: {alignSelf: 'center', minHeight: 40, justifyContent: 'center', paddingHorizontal: 12},
  text: {fontSize: 14, fontWeight: '600'},
})
