import dayjs, {type Dayjs} from 'dayjs'
import {useState} from 'react'
import {Modal, StyleSheet, View} from 'react-native'
import {SafeAreaProvider, SafeAreaView} from 'react-native-safe-area-context'
import {Rex} from '#/services/Rex'
import {Calendar} from './Calendar'
import {type DateRange, isWithin, slashed, typedDay} from './days'
import {Icon} from './icons/Icon'
import {Text} from './Text'
import {TextInput} from './TextInput'
import {Touchable} from './Touchable'

type Props = {
  date?: Date | null
  validRange?: DateRange | null
  onPick: (date: Date) => void
  onClose: () => void
}

/** A sheet to pick one day from, or to type it in: the first day ends it. Its owner shows it and takes it away. */
export function DateSheet({date, validRange, onPick, onClose}: Props) {
  const [isTyping, setIsTyping] = useState(false)
  const range = validRange ?? undefined
  const selected = date ? dayjs(date) : null
  const pick = (day: Dayjs) => {
    onPick(day.toDate())
    onClose()
  }

  return (
    <Modal animationType="slide" presentationStyle="pageSheet" onRequestClose={onClose}>
      <SafeAreaProvider>
        <SafeAreaView style={styles.sheet}>
          <View style={styles.bar}>
            <Touchable accessibilityLabel="Close" style={styles.button} onPress={onClose}>
              <Icon set="Ionicons" name="close" size={24} color="#444" />
            </Touchable>
            <Touchable
              disabled={!selected}
              style={[styles.button, !selected && {opacity: 0.3}]}
              onPress={() => selected && pick(selected)}
            >
              <Text style={styles.save}>Save</Text>
            </Touchable>
          </View>

          <View style={styles.heading}>
            <View style={{flex: 1}}>
              <Text style={styles.label}>Select a date</Text>
              {selected ? <Text style={styles.chosen}>{selected.format('ddd, MMM D, YYYY')}</Text> : null}
            </View>
            <Touchable
              accessibilityLabel={isTyping ? 'Pick a date from the calendar' : 'Type in a date'}
              style={styles.button}
              onPress={() => setIsTyping(!isTyping)}
            >
              <Icon
                set="MaterialCommunityIcons"
                name={isTyping ? 'calendar-month-outline' : 'pencil-outline'}
                size={24}
                color="#444"
              />
            </Touchable>
          </View>

          {isTyping ? (
            <TypedDate range={range} onPick={pick} />
          ) : (
            <Calendar selected={selected} range={range} onPick={pick} />
          )}
        </SafeAreaView>
      </SafeAreaProvider>
    </Modal>
  )
}

function TypedDate({range, onPick}: {range?: DateRange; onPick: (day: Dayjs) => void}) {
  const [text, setText] = useState('')
  const isWrong = text.length === 10

  return (
    <View style={styles.typed}>
      <TextInput
        autoFocus
        accessibilityLabel="Date"
        placeholder="MM/DD/YYYY"
        placeholderTextColor="#C7C7CD"
        keyboardType="number-pad"
        selectionColor={Rex.getConfig()?.colors?.primary}
        style={[styles.field, isWrong && {borderColor: '#F03738'}]}
        value={text}
        onChangeText={typed => {
          const day = typedDay(slashed(typed))
          if (day && isWithin(day, range)) onPick(day)
          else setText(slashed(typed))
        }}
      />
      {isWrong ? <Text style={styles.wrong}>This date can't be chosen.</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  sheet: {flex: 1, backgroundColor: 'white'},
  bar: {flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', padding: 8},
  button: {padding: 10},
  save: {fontSize: 16, fontWeight: '600', color: '#444'},
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 20,
    paddingRight: 8,
    paddingBottom: 16,
    borderBottomWidth: 1,
    borderBottomColor: '#EEEEEE',
  },
  label: {fontSize: 14, color: '#5D5D5C'},
  chosen: {marginTop: 4, fontSize: 28, color: '#333'},
  typed: {padding: 20},
  field: {borderWidth: 1, borderColor: '#E4E4E4', borderRadius: 6, padding: 14, fontSize: 18},
  wrong: {marginTop: 8, color: '#F03738'},
})
