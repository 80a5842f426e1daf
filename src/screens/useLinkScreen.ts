import type {PortalParams} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {useWhen} from '#/ui/useWhen'

export type LinkScreenProps = {
  route?: {params?: Partial<PortalParams>}
  /** In the editor's preview: which list, and the title as it is being written. */
  portalOverride?: {name: string; title?: string}
}

/** The name under which the screen's links are stored, and its title. Notes that it was opened, except in previews. */
export function useLinkScreen({route, portalOverride}: LinkScreenProps) {
  const {navName = '', txtName} = route?.params ?? {}
  const isPreview = Boolean(portalOverride)
  useWhen(!isPreview, () => Analytics.logEvent(`view_${navName}`))

  return {name: portalOverride?.name ?? navName, title: portalOverride?.title ?? txtName}
}
