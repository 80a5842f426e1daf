import {type ReactElement, useMemo} from 'react'
import {BlockContext} from '#/blocks/blockContext'
import {ContentList} from '#/blocks/ContentList'
import {useFilterState} from '#/blocks/dataFeed/useDataFeedFilters'
import {ShopProvider} from '#/blocks/product/ShopProvider'
import type {PortalParams, Routes} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {useDialog} from '#/ui/AlertModal'
import {NavBarButton} from '#/ui/NavBarButton'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {save} from '#/ui/save'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {ContentEditor} from './ContentEditor'
import {openScreenSettings} from './openScreenSettings'
import {ScreenSettingsButton} from './ScreenSettingsButton'
import type {BlockScreen} from './useBlockScreen'

type Props = {
  params?: Partial<PortalParams>
  screen: BlockScreen
  /** Overrides the stored title. */
  title?: string
  mayEdit: boolean
  /** Only for a draft in the screen editor: receives the edited blocks. */
  updateContent?: NonNullable<Routes['dynamic']['portalOverride']>['updateContent']
  /** A form's submit button, rendered below the last block. */
  FormSubmitButton?: ReactElement
}

/** A screen made of blocks, with an editor for those who may change it. */
export function ContentRenderer({params, screen, title, mayEdit, updateContent, FormSubmitButton}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {value: content, editorState, setEditorState} = screen
  const {title: storedTitle, backgroundColor, member} = content ?? {}
  const onUpdatePortal = params?.onUpdatePortal
  const context = useMemo(
    () => ({user: member, backgroundColor, onUpdatePortal}),
    [member, backgroundColor, onUpdatePortal],
  )
  const filterState = useFilterState()
  const isEditing = editorState === 'open' && content !== undefined

  const openEditor = useBusy(async () => {
    const errorMessage = "We couldn't open the editor. Please try again."
    const [isEditorLoaded] = await Promise.all([save(ContentEditor.load(), {errorMessage}), screen.refresh()])
    if (isEditorLoaded) setEditorState('open')
  })
  const askToEdit = () => {
    ContentEditor.preload()
    const log = (action: string) => Analytics.logEvent('touch_dynamic_editContent', {key: params?.navName, action})
    showDialog({
      title: 'Edit Content?',
      message:
        "Because you're an app manager, you have permission to edit this portal's content.\n\nOnce you're done editing, press the check mark.",
      confirm: {
        text: '✍️ Edit',
        onPress: () => {
          log('edit')
          openEditor.run()
        },
      },
      cancel: {text: '✋ Cancel', onPress: () => log('cancel')},
    })
  }

  return (
    <ShopProvider isEdited={isEditing}>
      <BlockContext value={context}>
        {isEditing ? null : (
          <ScreenFrame
            title={title ?? storedTitle}
            RightButtonSecondary={
              mayEdit ? <ScreenSettingsButton params={params} event="touch_dynamic_settingsButton" /> : null
            }
            RightButton={
              openEditor.isBusy ? (
                <NavBarButton type="loading" />
              ) : mayEdit && content ? (
                <NavBarButton data={{icon: 'bolt'}} label="Edit the content" onPress={askToEdit} />
              ) : null
            }
            wait={screen}
            outerStyle={{backgroundColor: backgroundColor ?? 'white'}}
          >
            {content ? (
              <ContentList
                blocks={content.blocks}
                sheets={content.sheets}
                filterState={filterState}
                onReload={screen.reloadContent}
                bottom={FormSubmitButton}
              />
            ) : null}
          </ScreenFrame>
        )}
        {editorState && content ? (
          <ContentEditor
            navName={params?.navName ?? ''}
            screen={content.stored ?? {}}
            content={content}
            filterState={filterState}
            updateScreen={screen.updateScreen}
            isOpen={isEditing}
            setIsOpen={isOpen => setEditorState(isOpen ? 'open' : 'closed')}
            openSettings={() => openScreenSettings(navigation, params)}
            updateContent={updateContent}
            FormSubmitButton={FormSubmitButton}
          />
        ) : null}
      </BlockContext>
    </ShopProvider>
  )
}
