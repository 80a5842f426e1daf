import {use} from 'react'
import type {Navigation, PortalParams} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {NavBarButton} from '#/ui/NavBarButton'
import {IsPreview} from '#/ui/previews'

type Props = {
  navigation?: Navigation
  /** What the screen was opened with. */
  params?: Partial<PortalParams>
  /** Name of the event that tells of the press. */
  event: string
}

/** Leads from a screen to its settings. Leaving those shows what the screen was opened from. */
export function EditScreenButton({navigation, params = {}, event}: Props) {
  const {onUpdatePortal, ...portalMetadata} = params
  if (use(IsPreview)) return null
  return (
    <NavBarButton
      data={{icon: '2b70eede-b4f1-4822-968b-6d8355854e65'}}
      label="Edit this screen"
      position="rightInner"
      onPress={() => {
        Analytics.logEvent(event, {key: portalMetadata.navName})
        navigation?.replace('editPortal', {portalMetadata, onUpdatePortal})
      }}
    />
  )
}
