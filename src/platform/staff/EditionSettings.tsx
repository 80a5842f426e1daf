import {useState} from 'react'
import type {MetaApp} from '#/core/records'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {InputBox} from '#/ui/InputBox'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Separator} from './Separator'

/** Reads the edition of this device again: the one that was loaded at the start lacks later changes. */
async function readEdition() {
  const metaAppID = await Util.localStorageGetItemAsync('metaAppID')
  return metaAppID ? {metaAppID, ...(await Database.fetchMetaApp(metaAppID))} : null
}

/** Settings for creating apps in this device's edition: who may do so, and the texts that introduce it. */
export function EditionSettings() {
  const edition = useRead(readEdition, []).value
  return edition?.title ? <CreationSettings {...edition} /> : null
}

type Settings = NonNullable<MetaApp['appCreation']>

function CreationSettings({metaAppID, title, appCreation = {}}: {metaAppID: string} & MetaApp) {
  const [settings, setSettings] = useState(appCreation)

  const subheading = [Style.get('subheaderText'), {marginTop: 10}]
  const write = (changes: Settings, undo?: () => void) =>
    void save(Database.updateMetaAppCreationSettings(metaAppID, changes), {undo})
  const setOption = (name: 'enabled' | 'limitToAdminsWhoCanPublish' | 'publishingDisabled', isOn: boolean) => {
    const show = (value: boolean) => setSettings(previous => ({...previous, [name]: value}))
    show(isOn)
    write({[name]: isOn}, () => show(!isOn))
  }
  const {enabled, limitToAdminsWhoCanPublish, publishingDisabled} = settings
  const {explanationHeader = '', explanationDescription = ''} = settings

  return (
    <>
      <SectionHeading style={{marginTop: 10}}>
        {`Spot creation settings in the ${title} meta app ("${metaAppID}")`}
      </SectionHeading>
      <Text style={Style.get('subheaderText')}>Note: You need to close and reopen the app to see these changes</Text>

      <Text style={subheading}>Options</Text>
      <Checkbox text="Allow creating spots" checked={enabled} onChange={isOn => setOption('enabled', isOn)} />
      <Checkbox
        text="Limit creating spots to admins who have the 'publishing & privacy' superpower"
        checked={limitToAdminsWhoCanPublish}
        disabled={!enabled}
        onChange={isOn => setOption('limitToAdminsWhoCanPublish', isOn)}
      />
      <Checkbox
        text="Allow publishing spots"
        checked={!publishingDisabled}
        onChange={isOn => setOption('publishingDisabled', !isOn)}
      />

      <Text style={subheading}>Explanation Header</Text>
      <InputBox
        placeholder="Default: 'Make an app'"
        value={explanationHeader}
        onChangeText={text => setSettings({...settings, explanationHeader: text})}
      />
      <Button text="Save Header" small flat onPress={() => write({explanationHeader})} />
      <Text style={subheading}>Explanation Description</Text>
      <InputBox
        placeholder="Default: 'for your business, organization, or community in 15 minutes, with no code, right from your phone. Seriously.'"
        multiline
        value={explanationDescription}
        onChangeText={text => setSettings({...settings, explanationDescription: text})}
      />
      <Button text="Save Description" small flat onPress={() => write({explanationDescription})} />
      <Separator />
    </>
  )
}
