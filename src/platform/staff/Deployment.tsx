import {useState} from 'react'
import {Database} from '#/services/Database'
import {SectionHeading} from '#/ui/SectionHeading'
import {useBusy} from '#/ui/useBusy'
import {Choices} from './Choices'
import {ForgemillTerminal} from './ForgemillTerminal'
import {allReleases, changeOrder, commandFor, type ReleaseOrder} from './orders'
import {ReleaseList} from './ReleaseList'
import {SubmitSteps} from './SubmitSteps'

const actions = {publish: 'publish', build: 'build', submit: 'submit'}
const publishTypes = {
  specific: 'Specific app(s)',
  allLindenleaf: 'All Lindenleaf apps',
  allWeb: 'All web apps',
  all: 'All web & mobile apps',
}
const platforms = {both: 'iOS + Android', ios: 'iOS', android: 'Android'}

/** Sends commands to the platform's release pipeline. Staff select options or type the command. */
export function Deployment() {
  const [order, setOrder] = useState<ReleaseOrder>({selection: []})
  const [command, setCommand] = useState('')
  const [status, setStatus] = useState('')
  const {action, platform, publishType, selection} = order

  const choose = (choice: Partial<ReleaseOrder>) => {
    const next = changeOrder(order, choice)
    setOrder(next)
    setCommand(commandFor(next))
  }

  const execute = useBusy(async () => {
    const text = command.trim()
    if (!text) return
    setStatus('🚀 Triggering forgemill...')
    try {
      await Database.triggerForgemill(text)
      setStatus('✅ Forgemill triggered successfully!')
      setCommand(now => (now.trim() === text ? '' : now))
    } catch (error) {
      console.log('Error triggering forgemill:', error)
      setStatus(`❌ Network error: ${error instanceof Error ? error.message : error}`)
    }
  })

  const choosesApps = action === 'publish' ? publishType === 'specific' : action && platform
  return (
    <>
      <SectionHeading style={{marginTop: 10}}>🚀 App Deployment</SectionHeading>
      <Choices
        question="What do you want to do?"
        options={actions}
        chosen={action}
        onChoose={key => choose({action: key})}
        columns={3}
      />
      {action === 'publish' ? (
        <Choices
          question="What do you want to publish?"
          options={publishTypes}
          chosen={publishType}
          onChoose={key => choose({publishType: key})}
          columns={2}
        />
      ) : null}
      {action === 'build' || action === 'submit' ? (
        <Choices
          question={`What platform do you want to ${action} ${action === 'build' ? 'for' : 'to'}?`}
          options={platforms}
          chosen={platform}
          onChoose={key => choose({platform: key})}
          columns={3}
        />
      ) : null}
      {choosesApps ? (
        <ReleaseList
          question={`Which apps do you want to ${action}?`}
          releases={allReleases.filter(({isWebApp}) => action === 'publish' || !isWebApp)}
          selection={selection}
          onSelect={ids => choose({selection: ids})}
        />
      ) : null}
      <ForgemillTerminal command={command} setCommand={setCommand} status={status} execute={execute} />
      {action === 'submit' ? <SubmitSteps /> : null}
    </>
  )
}
