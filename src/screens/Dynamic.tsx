import type {Routes, ScreenProps} from '#/core/routes'
import {ContentRenderer} from './ContentRenderer'
import {useContent} from './useContent'
import {useMayEdit} from './useMayEdit'

/** The props of a screen are missing in previews. */
type Props = Partial<ScreenProps<'dynamic'>> & {portalOverride?: Routes['dynamic']['portalOverride']}

/** A custom screen, which admins have made of blocks. */
export function Dynamic({route, portalOverride}: Props) {
  const params = route?.params
  const override = params?.portalOverride ?? portalOverride
  const content = useContent(params?.navName, override)
  const mayEdit = useMayEdit(params?.navName ?? '') && !override
  return (
    <ContentRenderer
      params={params}
      content={content}
      title={override?.title}
      mayEdit={mayEdit}
      updateContent={override?.updateContent}
    />
  )
}
