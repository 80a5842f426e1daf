import type {Routes, ScreenProps} from '#/core/routes'
import {ContentRenderer} from './ContentRenderer'
import {useBlockScreen} from './useBlockScreen'
import {useMayEdit} from './useMayEdit'

/**
 * `portalOverride` is unsaved content, which is shown instead of the stored screen. Previews have no route, so they
 * pass it as a prop. The screen editor passes it as a parameter of the route.
 */
type Props = Partial<ScreenProps<'dynamic'>> & {portalOverride?: Routes['dynamic']['portalOverride']}

/** A custom screen, which admins have made of blocks. Its key is `navName`. */
export function Dynamic({route, portalOverride}: Props) {
  const params = route?.params
  const override = params?.portalOverride ?? portalOverride
  const screen = useBlockScreen(params?.navName, override)
  const mayEdit = useMayEdit(params?.navName ?? '') && !override
  return (
    <ContentRenderer
      params={params}
      screen={screen}
      title={override?.title}
      mayEdit={mayEdit}
      updateContent={override?.updateContent}
    />
  )
}
