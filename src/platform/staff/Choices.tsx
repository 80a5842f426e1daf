import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Choice} from '#/ui/Choice'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'

type Props<Key extends string> = {
  question: string
  options: Record<Key, string>
  selected?: Key
  onSelect: (key: Key) => void
  /** The number of options per row. */
  columns: number
}

/** A question with several options, of which one can be selected. */
export const Choices = <Key extends string>({question, options, selected, onSelect, columns}: Props<Key>) => (
  <>
    <Text style={[Style.get('subheaderText'), styles.question]}>{question}</Text>
    <View role="radiogroup" accessibilityLabel={question} style={styles.grid}>
      {(Object.entries(options) as [Key, string][]).map(([key, text]) => (
        <Choice
          key={key}
          text={text}
          isSelected={key === selected}
          style={[styles.option, {width: `${100 / columns - 2}%`}]}
          onPress={() => key !== selected && onSelect(key)}
        />
      ))}
    </View>
  </>
)

const styles = StyleSheet.create({
  question: {marginTop: 10},
  grid: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 8, marginVertical: 8},
  option: {borderColor: Glob.get('light gray')},
})
