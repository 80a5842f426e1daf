import {type ReactElement, useMemo} from 'react'
import {ContentList} from '#/blocks/ContentList'
import {Shop} from '#/blocks/product/Shop'
import {ReadingContext} from '#/blocks/reading'
import type {Navigation, PortalParams} from '#/core/routes'
import {NavBar} from '#/ui/NavBar'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {EditScreenButton} from './EditScreenButton'
import type {Content} from './useContent'

type Props = {
  navigation?: Navigation
  /** What the screen was opened with. */
  params?: Partial<PortalParams>
  content: Content
  mayEdit: boolean
  /** Of a form, below its last block. */
  FormSubmitButton?: ReactElement
}

/** A screen that is made of blocks. */
export function ContentRenderer({navigation, params, content, mayEdit, FormSubmitButton}: Props) {
  const {title, backgroundColor, member} = content.value ?? {}
  const onUpdatePortal = params?.onUpdatePortal
  const reading = useMemo(
    () => ({navigation, user: member, backgroundColor, onUpdatePortal}),
    [navigation, member, backgroundColor, onUpdatePortal],
  )

  return (
    <Shop>
      <ScreenFrame
        navbar={
          <NavBar
            navigation={navigation}
            text={title}
            RightButtonSecondary={
              mayEdit ? (
                <EditScreenButton navigation={navigation} params={params} event="touch_dynamic_settingsButton" />
              ) : null
            }
          />
        }
        wait={content}
        outerStyle={{backgroundColor: backgroundColor ?? 'white'}}
      >
        {content.value ? (
          <ReadingContext value={reading}>
            <ContentList blocks={content.value.blocks} sheets={content.value.sheets} bottom={FormSubmitButton} />
          </ReadingContext>
        ) : null}
      </ScreenFrame>
    </Shop>
  )
}
