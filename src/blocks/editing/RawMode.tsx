import {useState} from 'react'
import {Platform, ScrollView, StyleSheet, View} from 'react-native'
import type {StoredBlock} from '#/core/blocks'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'

type Props = {
  blocks: StoredBlock[]
  onReplace: (blocks: StoredBlock[]) => void
  onSave: () => void
}

const isBlock = (item: unknown): item is StoredBlock => typeof Object(item).type === 'string'

/** Edits the blocks as JSON. "Format Code" applies the changes. "Deploy Code" saves only what was applied. */
export function RawMode({blocks, onReplace, onSave}: Props) {
  const [code, setCode] = useState(() => JSON.stringify(blocks))
  const apply = () => {
    try {
      const list: unknown = JSON.parse(code)
      if (!Array.isArray(list) || !list.every(isBlock))
        throw new Error('A screen is a list of blocks with a type each.')
      onReplace(list)
    } catch (error) {
      Util.alert("That's no screen 😕", error instanceof Error ? error.message : undefined)
    }
  }
  return (
    <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      <Text style={styles.title}>You've entered hacker mode.</Text>
      <Text style={styles.title}>With great power comes great responsibility 🦸</Text>
      <View style={styles.buttons}>
        <Button text="🧹 Format Code" small onPress={apply} />
        <Button text="🚀 Deploy Code" small onPress={onSave} />
      </View>
      <TextInput
        multiline
        accessibilityLabel="Code"
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        value={code}
        onChangeText={setCode}
        style={styles.code}
      />
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  content: {padding: 15, gap: 10},
  title: {color: '#03fc0f', textAlign: 'center'},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center'},
  code: {
    minHeight: 300,
    padding: 12,
    borderRadius: 8,
    backgroundColor: '#111',
    color: 'white',
    fontFamily: Platform.select({android: 'monospace', default: 'Courier New'}),
    verticalAlign: 'top',
  },
})
