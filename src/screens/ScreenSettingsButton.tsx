import {use} from 'react'
import {iconIDs} from '#/core/icons'
import type {PortalParams} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {NavBarButton} from '#/ui/NavBarButton'
import {IsPreviewContext} from '#/ui/previews'
import {useNavigation} from '#/ui/useNavigation'
import {openScreenSettings} from './openScreenSettings'

type Props = {params?: Partial<PortalParams>; event: string}

/** Opens the settings of a screen. */
export function ScreenSettingsButton({params, event}: Props) {
  const navigation = useNavigation()
  return use(IsPreviewContext) ? null : (
    <NavBarButton
      data={{icon: iconIDs.settings}}
      label="Edit this screen"
      position="rightInner"
      onPress={() => {
        Analytics.logEvent(event, {key: params?.navName})
        openScreenSettings(navigation, params)
      }}
    />
  )
}
