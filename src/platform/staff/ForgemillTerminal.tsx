import {Platform, StyleSheet, View} from 'react-native'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import type {useBusy} from '#/ui/useBusy'
import {build} from '#build/build'
import {PageLink} from './PageLink'

type Props = {
  command: string
  setCommand: (command: string) => void
  status: string
  /** Sends the command. Does nothing if it is empty. */
  execute: ReturnType<typeof useBusy>
}

/** The command for the release pipeline, which staff can check, change and run. */
export const ForgemillTerminal = ({command, setCommand, status, execute}: Props) => (
  <>
    <SectionHeading>Forgemill Terminal</SectionHeading>
    <Text>
      This triggers forgemill via <PageLink text="GitHub Actions" link={build.releases.pipelineURL} />. Make sure to
      review this command before executing it. After executing it, make sure to monitor progress in the GitHub Actions
      logs. Note that the GitHub personal access token expires on July 16, 2026.
    </Text>
    <View style={styles.panel}>
      <Text style={[styles.line, styles.prompt]}>$ ./forgemill</Text>
      <TextInput
        accessibilityLabel="Command"
        placeholder="Type here or select an action above to auto-generate a command"
        placeholderTextColor="#999"
        multiline
        blurOnSubmit
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        returnKeyType="go"
        style={[styles.line, styles.field]}
        value={command}
        onChangeText={setCommand}
        onSubmitEditing={execute.run}
      />
    </View>
    {command.trim() ? <Button text="▶ EXECUTE" isBusy={execute.isBusy} onPress={execute.run} /> : null}
    {status ? <Text style={[styles.line, styles.status, {color: colorOf(status)}]}>{status}</Text> : null}
  </>
)

function colorOf(status: string) {
  if (status.includes('✅')) return '#18794e'
  return status.includes('❌') ? '#bd0000' : palette.textBody
}

const styles = StyleSheet.create({
  panel: {marginVertical: 12, padding: 14, borderRadius: 10, backgroundColor: '#1e1e1e'},
  line: {fontSize: 14, fontFamily: Platform.select({ios: 'Menlo', default: 'monospace'})},
  prompt: {color: '#8fd694'},
  field: {minHeight: 44, paddingVertical: 8, color: 'white'},
  status: {marginTop: 10},
})
