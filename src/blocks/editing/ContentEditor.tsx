import {usePreventRemove} from '@react-navigation/native'
import {type ComponentProps, type ReactElement, useEffect, useEffectEvent, useMemo, useRef, useState} from 'react'
import {View} from 'react-native'
import type {StoredBlock} from '#/core/blocks'
import {iconIDs} from '#/core/icons'
import type {Routes} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {NavBarButton} from '#/ui/NavBarButton'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {useWarnBeforeUnload} from '#/ui/useAskBeforeLeaving'
import {useNavigation} from '#/ui/useNavigation'
import {alertConflicts} from '../alertConflicts'
import type {ContentList} from '../ContentList'
import {DataFeedsContext, noDataFeeds, readSheets} from '../dataFeed/dataFeeds'
import {useConversation} from './ai/useConversation'
import {hasUnsavedChanges} from './blockListReducer'
import {ContentPreview} from './ContentPreview'
import {EditableList} from './EditableList'
import {RawMode} from './RawMode'
import {useEditedBlocks} from './useEditedBlocks'

type ScreenContent = Pick<ComponentProps<typeof ContentList>, 'blocks' | 'sheets'>

type Props = {
  navName: string
  /** The fields of the stored screen, except its blocks. Saving doesn't change them. */
  screen: {title?: string; backgroundColor?: string; [field: string]: unknown}
  content: ScreenContent
  filterState: ComponentProps<typeof ContentList>['filterState']
  /** Shows changes on the screen behind the editor. */
  updateScreen: (content: Partial<ScreenContent>) => void
  /** False while the editor is closed. It stays mounted then: it may still be saving, and keeps the AI conversation. */
  isOpen: boolean
  setIsOpen: (isOpen: boolean) => void
  openSettings: () => void
  /** Set if the screen editor has opened a draft here: passes the blocks back to it. They aren't stored then. */
  updateContent?: NonNullable<Routes['dynamic']['portalOverride']>['updateContent']
  /** A form's submit button, rendered below the last block. */
  FormSubmitButton?: ReactElement
}

/** Edits the blocks of a screen in place. */
export function ContentEditor({
  navName,
  screen,
  content,
  filterState,
  updateScreen,
  isOpen,
  setIsOpen,
  openSettings,
  updateContent,
  FormSubmitButton,
}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {title, backgroundColor} = screen
  const {sheets} = content
  const editedBlocks = useEditedBlocks({
    navName,
    stored: content.blocks,
    isOpen,
    updateScreen,
    reopen: () => setIsOpen(true),
  })
  const {list, listRef, dispatch} = editedBlocks
  const {blocks, openKey} = list
  const replace = (newBlocks: StoredBlock[]) => dispatch({type: 'replace', blocks: newBlocks})
  const conversation = useConversation(blocks, replace)
  const [mode, setMode] = useState<'blocks' | 'preview' | 'code'>('blocks')
  const scrollOffset = useRef(0)
  const log = (event: string, action: string) => Analytics.logEvent(`touch_dynamic_${event}`, {key: navName, action})

  const latestRequest = useRef<ReturnType<typeof readSheets>>(undefined)
  const dataFeeds = useMemo(
    () => ({
      ...noDataFeeds,
      rows: sheets,
      reload: async () => {
        const request = readSheets(listRef.current.blocks)
        latestRequest.current = request
        const newSheets = await request
        // Only the latest request counts, since the user may have changed the spreadsheet meanwhile.
        if (latestRequest.current === request) updateScreen({sheets: newSheets})
      },
    }),
    [sheets, listRef, updateScreen],
  )

  const closeEditor = () => {
    // Completes a step of the tutorial for creators, even if they discard their changes: they have tried the editor.
    Database.addTask('editPortal', 'done').catch(() => {})
    setMode('blocks')
    setIsOpen(false)
  }
  const discard = () => {
    editedBlocks.discard()
    closeEditor()
  }
  const saveAll = async (onSaved?: () => void) => {
    closeEditor()
    const result = await editedBlocks.save()
    if (!result) return
    haptics.success()
    // The user may have left while this was being saved. `openSettings` would then replace another screen.
    const isInFront = navigation.isFocused()
    if (isInFront) onSaved?.()
    alertConflicts(
      title,
      result.conflicts,
      isInFront && !onSaved ? () => editedBlocks.openAt(result.conflicts[0]?.block) : undefined,
    )
  }

  const askToSave = () =>
    showDialog({
      title: 'Save Changes?',
      message: 'Want to publish the changes you made in this portal?',
      confirm: {
        text: '💾 Save',
        onPress: () => {
          log('saveContent', 'save')
          void saveAll()
        },
      },
      // `cancel` is the left button, whatever it does.
      cancel: {
        text: '💥 Discard',
        onPress: () => {
          log('saveContent', 'discard')
          discard()
        },
      },
    })
  const askToOpenSettings = () =>
    showDialog({
      title: 'Edit Full Settings?',
      message:
        "This will save & publish any changes you made so far and will let you edit the screen's overall settings.",
      confirm: {
        text: '💾 Save & Edit',
        onPress: () => {
          log('editPortal', 'save')
          void saveAll(openSettings)
        },
      },
      cancel: {text: '✋ Nevermind', onPress: () => log('editPortal', 'cancel')},
    })

  const hasUnsavedEdits = isOpen && hasUnsavedChanges(list)
  useWarnBeforeUnload(hasUnsavedEdits)
  usePreventRemove(hasUnsavedEdits && !updateContent, askToSave)
  // Passes the blocks to the screen editor, no matter how this screen is closed.
  const passBlocksBack = useEffectEvent(() => updateContent?.({content: blocks, title, backgroundColor}))
  useEffect(() => navigation.addListener('beforeRemove', () => passBlocksBack()), [navigation])
  const finish = updateContent ? () => navigation.goBack() : askToSave

  if (!isOpen) return null
  const doneButton = <NavBarButton data={{icon: 'check'}} label="Done editing" onPress={finish} />
  if (mode === 'code') {
    return (
      <ScreenFrame title={title} cannotNavigateBack RightButton={doneButton} outerStyle={{backgroundColor: 'black'}}>
        <RawMode blocks={blocks} onReplace={replace} onSave={finish} />
      </ScreenFrame>
    )
  }

  const isPreview = mode === 'preview'
  const togglePreview = () => {
    Analytics.logEvent(`touch_dynamic_preview${isPreview ? 'Stop' : 'Start'}`)
    setMode(isPreview ? 'blocks' : 'preview')
  }
  return (
    <ScreenFrame
      title={title}
      cannotNavigateBack
      LeftButton={
        updateContent ? null : (
          <NavBarButton
            data={{icon: iconIDs.settings}}
            label="Edit this screen"
            position="left"
            onPress={askToOpenSettings}
          />
        )
      }
      RightButtonSecondary={
        openKey === null ? (
          <NavBarButton
            data={{
              icon: isPreview ? iconIDs['eye-off-outline'] : iconIDs['eye-outline'],
            }}
            label={isPreview ? 'End the preview' : 'Preview'}
            position="rightInner"
            onPress={togglePreview}
          />
        ) : (
          // Keeps the button's space, or the title would jump.
          <View />
        )
      }
      RightButton={doneButton}
      outerStyle={{backgroundColor: backgroundColor || 'white'}}
    >
      {isPreview ? (
        <ContentPreview
          navName={navName}
          blocks={blocks}
          sheets={sheets}
          filterState={filterState}
          FormSubmitButton={FormSubmitButton}
        />
      ) : (
        <DataFeedsContext value={dataFeeds}>
          <EditableList
            list={list}
            dispatch={dispatch}
            conversation={conversation}
            isForm={FormSubmitButton !== undefined}
            scrollOffset={scrollOffset}
            onEditAsText={() => setMode('code')}
          />
        </DataFeedsContext>
      )}
    </ScreenFrame>
  )
}
