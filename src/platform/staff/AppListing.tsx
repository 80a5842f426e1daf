import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Checkbox} from '#/ui/Checkbox'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'

const isListed = async () => !(await Database.fetchAppMetadata())?.hideInVantilo
/** Listed apps don't have this field. */
const list = (isShown: boolean) => Database.setAppMetadata({hideInVantilo: isShown ? null : true})

/** The directories that list the current app. */
export const AppListing = ({appName}: {appName: string}) => (
  <>
    <SectionHeading>Meta App Settings</SectionHeading>
    <Text style={Style.get('subheaderText')}>Show this app ({appName}) in these meta apps:</Text>
    <Directory name="Vantilo" read={isListed} write={list} />
    <Edition name="Vantilo K12" metaAppID="rirurivi12" />
    <Edition name="The Lindenleaf App" metaAppID="lindenleaf" />
  </>
)

async function listInEdition(metaAppID: string, isShown: boolean) {
  await Database.toggleAppInMetaApp(metaAppID, isShown)
  // This may be the edition whose apps this device lists.
  await Database.fetchMetaApp().then(Rex.setMetaApp, () => {})
}

const Edition = ({name, metaAppID}: {name: string; metaAppID: string}) => (
  <Directory
    name={name}
    read={() => Database.appIsInMetaApp(metaAppID)}
    write={isShown => listInEdition(metaAppID, isShown)}
  />
)

type Props = {name: string; read: () => Promise<boolean>; write: (isShown: boolean) => Promise<void>}

function Directory({name, read, write}: Props) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once, of the app that is open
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
