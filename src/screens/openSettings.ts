import type {Navigation, PortalParams} from '#/core/routes'

/** From a screen to its settings, with what it was opened with. Leaving those shows what the screen was opened from. */
export function openSettings(navigation?: Navigation, {onUpdatePortal, ...portalMetadata}: Partial<PortalParams> = {}) {
  navigation?.replace('editPortal', {portalMetadata, onUpdatePortal})
}
