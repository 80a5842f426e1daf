import {use} from 'react'
import type {Navigation, PortalParams} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {NavBarButton} from '#/ui/NavBarButton'
import {IsPreview} from '#/ui/previews'
import {openSettings} from './openSettings'

type Props = {
  navigation?: Navigation
  /** What the screen was opened with. */
  params?: Partial<PortalParams>
  /** Name of the event that tells of the press. */
  event: string
}

/** Leads from a screen to its settings. */
export const EditScreenButton = ({navigation, params, event}: Props) =>
  use(IsPreview) ? null : (
    <NavBarButton
      data={{icon: '2b70eede-b4f1-4822-968b-6d8355854e65'}}
      label="Edit this screen"
      position="rightInner"
      onPress={() => {
        Analytics.logEvent(event, {key: params?.navName})
        openSettings(navigation, params)
      }}
    />
  )
