import type {Navigation, PortalParams} from '#/core/routes'

/** Puts a screen's settings in its place: going back from them leads to where the screen was opened. */
export function openSettings(navigation: Navigation, {onUpdatePortal, ...portalMetadata}: Partial<PortalParams> = {}) {
  navigation.replace('editPortal', {portalMetadata, onUpdatePortal})
}
