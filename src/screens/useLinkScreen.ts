import type {PortalParams} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {useWhen} from '#/ui/useWhen'

export type LinkScreenProps = {
  route?: {params?: Partial<PortalParams>}
  /** Only in the editor's preview: the screen's `navName`, and the title that the user is editing. */
  portalOverride?: {name: string; title?: string}
}

/** The name under which the links of a screen are stored, and its title. Logs the screen view, except in previews. */
export function useLinkScreen({route, portalOverride}: LinkScreenProps) {
  const {navName = '', txtName} = route?.params ?? {}
  const isPreview = Boolean(portalOverride)
  useWhen(!isPreview, () => Analytics.logEvent(`view_${navName}`))

  return {name: portalOverride?.name ?? navName, title: portalOverride?.title ?? txtName}
}
