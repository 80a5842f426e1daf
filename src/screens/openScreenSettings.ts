import type {Navigation, PortalParams} from '#/core/routes'

/** Replaces a screen by its settings. Going back then leads to where the screen was opened. */
export function openScreenSettings(
  navigation: Navigation,
  {onUpdatePortal, ...portalMetadata}: Partial<PortalParams> = {},
) {
  navigation.replace('editPortal', {portalMetadata, onUpdatePortal})
}
