import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {Text} from '#/ui/Text'
import type {Conversation} from './useConversation'

const color = Glob.get('vantiloColor')

/** The input field in which users tell the AI what to create or change. */
export function AIPanel({conversation}: {conversation: Conversation}) {
  const {prompt, isScreenEmpty, isBusy, hasFailed, canUndo, changePrompt, submit, undo} = conversation
  return (
    <View style={styles.panel}>
      <View style={styles.title}>
        <Text role="heading" aria-level={2} style={styles.name}>
          Vantilo AI
        </Text>
        <Text style={styles.beta}>Beta</Text>
      </View>
      <Text style={styles.note}>
        Note: This is a new, experimental feature, so it can make mistakes. Consider checking important information.
      </Text>
      <InputBox
        multiline
        flexibleWidth
        value={prompt}
        onChangeText={changePrompt}
        placeholder={isScreenEmpty ? 'Describe your screen' : 'Describe the changes to make'}
      />
      {isBusy ? (
        <ActivityIndicator size="large" color={color} accessibilityLabel="Loading" style={styles.busy} />
      ) : (
        <View style={styles.buttons}>
          <Button
            text={isScreenEmpty ? 'Make screen' : 'Make changes'}
            icon="robot-happy-outline"
            color={color}
            flat
            small
            isIncomplete={!prompt}
            onPress={submit}
          />
          {canUndo ? (
            <Button text="Undo" icon={iconIDs.undo} color="white" flat small style={styles.undo} onPress={undo} />
          ) : null}
        </View>
      )}
      {hasFailed ? (
        <Text role="alert" style={styles.failure}>
          {"Oops! Your updates couldn't be made. 😕\nTry rephrasing your prompt."}
        </Text>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  panel: {
    width: Glob.get('dimensions').width,
    alignSelf: 'center',
    paddingVertical: 10,
    paddingHorizontal: 20,
    backgroundColor: '#f0effc',
  },
  title: {flexDirection: 'row', alignItems: 'flex-start', gap: 6},
  name: {fontSize: 26, fontWeight: 'bold', color},
  beta: {fontSize: 20, lineHeight: 22, color},
  note: {marginTop: 2, fontSize: 11, color: Glob.get('gray')},
  busy: {marginVertical: 8},
  buttons: {flexDirection: 'row', marginTop: 4},
  undo: {minWidth: 110},
  failure: {marginTop: 6, color: Glob.get('gray')},
})
