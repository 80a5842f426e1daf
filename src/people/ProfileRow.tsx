import type {ReactElement} from 'react'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import type {GlyphRequest} from '#/ui/icons/glyphs'
import {Icon} from '#/ui/icons/Icon'
import {SettingsItem, settingsRed} from '#/ui/SettingsItem'

type Props = {
  text: string
  icon?: GlyphRequest
  /** Replaces the icon. */
  picture?: ReactElement
  /** The name of the analytics event that a tap logs. */
  event: string
  eventParams?: Record<string, unknown>
  isRed?: boolean
  /** Shows a pulsing marker, since there is something new. */
  showNotification?: boolean
  onPress: () => void
}

/** A row of the profile or the side menu. */
export const ProfileRow = ({icon, picture, event, eventParams, onPress, ...row}: Props) => (
  <SettingsItem
    {...row}
    icon={picture ?? <Icon {...icon} size={22} color={row.isRed ? settingsRed : Glob.get('gray')} />}
    onPress={() => {
      Analytics.logEvent(event, eventParams)
      onPress()
    }}
  />
)
