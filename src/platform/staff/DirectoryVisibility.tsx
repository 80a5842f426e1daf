import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Checkbox} from '#/ui/Checkbox'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'

const isListed = async () => !(await Database.fetchAppMetadata())?.hideInVantilo
/** Shows the app in the platform's directory, or hides it. Only hidden apps have the field. */
const setListed = (isShown: boolean) => Database.setAppMetadata({hideInVantilo: isShown ? null : true})

/** Checkboxes for the directories in which the current app is listed. */
export const DirectoryVisibility = ({appName}: {appName: string}) => (
  <>
    <SectionHeading>Meta App Settings</SectionHeading>
    <Text style={Style.get('subheaderText')}>Show this app ({appName}) in these meta apps:</Text>
    <DirectoryCheckbox name="Vantilo" read={isListed} write={setListed} />
    <EditionCheckbox name="Vantilo K12" metaAppID="rirurivi12" />
    <EditionCheckbox name="The Lindenleaf App" metaAppID="lindenleaf" />
  </>
)

async function listInEdition(metaAppID: string, isShown: boolean) {
  await Database.toggleAppInMetaApp(metaAppID, isShown)
  // This device may use the changed edition, so read it again.
  await Database.fetchMetaApp().then(Rex.setMetaApp, () => {})
}

const EditionCheckbox = ({name, metaAppID}: {name: string; metaAppID: string}) => (
  <DirectoryCheckbox
    name={name}
    read={() => Database.appIsInMetaApp(metaAppID)}
    write={isShown => listInEdition(metaAppID, isShown)}
  />
)

type Props = {name: string; read: () => Promise<boolean>; write: (isShown: boolean) => Promise<void>}

function DirectoryCheckbox({name, read, write}: Props) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: read only once, when the screen opens
  const {value, setValue} = useRead(read, [])

  return (
    <Checkbox
      text={name}
      checked={value}
      onChange={isShown => {
        setValue(isShown)
        void save(write(isShown), {undo: () => setValue(!isShown)})
      }}
    />
  )
}
