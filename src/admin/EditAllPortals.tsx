import {useState} from 'react'
import {PortalRow} from '#/blocks/portals/PortalRow'
import type {Portal} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {Rex} from '#/services/Rex'
import {HelpText} from '#/ui/HelpText'
import {ListScreen} from '#/ui/ListScreen'
import {useWhen} from '#/ui/useWhen'
import {build} from '#build/build'

/** Lists all screens of the app, to edit them or create new ones. */
export function EditAllPortals({route}: ScreenProps<'editAllPortals'>) {
  const {onUpdatePortal} = route?.params ?? {}
  const [portals, setPortals] = useState(Rex.getAllPortals)

  // Other admins may have changed the list, so `onUpdatePortal` loads it again and passes it to `setPortals`. `false`
  // means that the home screen isn't refreshed.
  useWhen(onUpdatePortal, reload => reload(setPortals, false))

  const update = () => onUpdatePortal?.(setPortals)
  return (
    <ListScreen
      title="All Screens"
      help={{
        title: 'All Screens',
        message:
          "On this screen, you can see all your app's screens ('portals'). Think of portals like mini apps themselves. Tap any portal to edit it or delete it. Or create a new one with 'Make New Screen'.",
        url: build.helpVideos.allScreens,
      }}
      top={
        <>
          <HelpText
            style={{margin: 16}}
            text={`This is where you can view and manage all your app's screens.${portals.length ? '' : ' Try making a screen!'}`}
          />
          <PortalRow type="add" onUpdatePortal={update} />
        </>
      }
      rows={portals}
      rowKey={keyOf}
      renderRow={(portal: Portal) => <PortalRow type="edit" portal={portal} showPortalType onUpdatePortal={update} />}
    />
  )
}

const keyOf = ({navName}: Portal) => navName
