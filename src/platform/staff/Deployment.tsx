import {useState} from 'react'
import {Database} from '#/services/Database'
import {SectionHeading} from '#/ui/SectionHeading'
import {useBusy} from '#/ui/useBusy'
import {Choices} from './Choices'
import {ForgemillTerminal} from './ForgemillTerminal'
import {ReleaseList} from './ReleaseList'
import {allReleases, changeOptions, commandFor, type ReleaseOptions} from './releaseOptions'
import {SubmitSteps} from './SubmitSteps'

const actions = {publish: 'publish', build: 'build', submit: 'submit'}
const publishTypes = {
  specific: 'Specific app(s)',
  allLindenleaf: 'All Lindenleaf apps',
  allWeb: 'All web apps',
  all: 'All web & mobile apps',
}
const platforms = {both: 'iOS + Android', ios: 'iOS', android: 'Android'}

/** Sends commands to Forgemill, the platform's release pipeline. Staff select options or type the command. */
export function Deployment() {
  const [options, setOptions] = useState<ReleaseOptions>({selection: []})
  const [command, setCommand] = useState('')
  const [status, setStatus] = useState('')
  const {action, platform, publishType, selection} = options

  const change = (changes: Partial<ReleaseOptions>) => {
    const newOptions = changeOptions(options, changes)
    setOptions(newOptions)
    setCommand(commandFor(newOptions))
  }

  const execute = useBusy(async () => {
    const text = command.trim()
    if (!text) return
    setStatus('🚀 Triggering forgemill...')
    try {
      await Database.triggerForgemill(text)
      setStatus('✅ Forgemill triggered successfully!')
      setCommand(current => (current.trim() === text ? '' : current))
    } catch (error) {
      console.log('Error triggering forgemill:', error)
      setStatus(`❌ Network error: ${error instanceof Error ? error.message : error}`)
    }
  })

  const showsReleases = action === 'publish' ? publishType === 'specific' : action && platform
  return (
    <>
      <SectionHeading style={{marginTop: 10}}>🚀 App Deployment</SectionHeading>
      <Choices
        question="What do you want to do?"
        options={actions}
        selected={action}
        onSelect={key => change({action: key})}
        columns={3}
      />
      {action === 'publish' ? (
        <Choices
          question="What do you want to publish?"
          options={publishTypes}
          selected={publishType}
          onSelect={key => change({publishType: key})}
          columns={2}
        />
      ) : null}
      {action === 'build' || action === 'submit' ? (
        <Choices
          question={`What platform do you want to ${action} ${action === 'build' ? 'for' : 'to'}?`}
          options={platforms}
          selected={platform}
          onSelect={key => change({platform: key})}
          columns={3}
        />
      ) : null}
      {showsReleases ? (
        <ReleaseList
          question={`Which apps do you want to ${action}?`}
          releases={allReleases.filter(({isWebApp}) => action === 'publish' || !isWebApp)}
          selection={selection}
          onSelect={ids => change({selection: ids})}
        />
      ) : null}
      <ForgemillTerminal command={command} setCommand={setCommand} status={status} execute={execute} />
      {action === 'submit' ? <SubmitSteps /> : null}
    </>
  )
}
