import {usePreventRemove} from '@react-navigation/native'
import {type ComponentProps, type ReactElement, useEffect, useEffectEvent, useMemo, useRef, useState} from 'react'
import {View} from 'react-native'
import type {StoredBlock} from '#/core/blocks'
import {icons} from '#/core/icons'
import type {Routes} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useDialog} from '#/ui/AlertModal'
import {NavBarButton} from '#/ui/NavBarButton'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {useBlockUnload} from '#/ui/useAskBeforeLeaving'
import {useNavigation} from '#/ui/useNavigation'
import {alertConflicts} from '../alertConflicts'
import type {ContentList} from '../ContentList'
import {FeedsContext, readSheets, unfiltered} from '../feed/feeds'
import {useConversation} from './ai/useConversation'
import {isUnsaved} from './blockListReducer'
import {ContentPreview} from './ContentPreview'
import {EditableList} from './EditableList'
import {RawMode} from './RawMode'
import {useEditedBlocks} from './useEditedBlocks'

type Shown = Pick<ComponentProps<typeof ContentList>, 'blocks' | 'sheets'>

type Props = {
  navName: string
  /** The other fields of the stored content. Saving doesn't change them. */
  frame: {title?: string; backgroundColor?: string; [field: string]: unknown}
  content: Shown
  search: ComponentProps<typeof ContentList>['search']
  /** Updates the content of the screen behind the editor. */
  show: (content: Partial<Shown>) => void
  /** The editor stays mounted while it is closed, to keep unsaved text and the AI conversation. */
  isOpen: boolean
  setIsOpen: (isOpen: boolean) => void
  openSettings: () => void
  /** For a screen that is still a draft: receives the blocks, and nothing is stored. */
  updateContent?: NonNullable<Routes['dynamic']['portalOverride']>['updateContent']
  /** A form's submit button, rendered below the last block. */
  FormSubmitButton?: ReactElement
}

/** Edits the blocks of a screen in place. */
export function ContentEditor({
  navName,
  frame,
  content,
  search,
  show,
  isOpen,
  setIsOpen,
  openSettings,
  updateContent,
  FormSubmitButton,
}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const {title, backgroundColor} = frame
  const {sheets} = content
  const edited = useEditedBlocks({navName, stored: content.blocks, isOpen, show, openAgain: () => setIsOpen(true)})
  const {list, newest, dispatch} = edited
  const {blocks, open} = list
  const replace = (next: StoredBlock[]) => dispatch({do: 'replace', blocks: next})
  const conversation = useConversation(blocks, replace)
  const [mode, setMode] = useState<'blocks' | 'preview' | 'code'>('blocks')
  const scrolled = useRef(0)
  const log = (event: string, action: string) => Analytics.logEvent(`touch_dynamic_${event}`, {key: navName, action})

  const reading = useRef<ReturnType<typeof readSheets>>(undefined)
  const feeds = useMemo(
    () => ({
      ...unfiltered,
      rows: sheets,
      readAgain: async () => {
        const rows = readSheets(newest.current.blocks)
        reading.current = rows
        const answer = await rows
        if (reading.current === rows) show({sheets: answer})
      },
    }),
    [sheets, newest, show],
  )

  const leave = () => {
    Database.addTask('editPortal', 'done').catch(() => {})
    setMode('blocks')
    setIsOpen(false)
  }
  const discard = () => {
    edited.discard()
    leave()
  }
  const saveAll = async (goOn?: () => void) => {
    leave()
    const saved = await edited.save()
    if (!saved) return
    haptics.success()
    const mayShow = navigation.isFocused() && !goOn
    goOn?.()
    alertConflicts(title, saved.conflicts, mayShow ? () => edited.openAt(saved.conflicts[0]?.block) : undefined)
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
      cancel: {
        text: '💥 Discard',
        onPress: () => {
          log('saveContent', 'discard')
          discard()
        },
      },
    })
  const askForSettings = () =>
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

  const isAtRisk = isOpen && isUnsaved(list)
  useBlockUnload(isAtRisk)
  usePreventRemove(isAtRisk && !updateContent, askToSave)
  // Passes the blocks to the screen editor, no matter how this screen is closed.
  const handBack = useEffectEvent(() => updateContent?.({content: blocks, title, backgroundColor}))
  useEffect(() => navigation.addListener('beforeRemove', () => handBack()), [navigation])
  const finish = updateContent ? () => navigation.goBack() : askToSave

  if (!isOpen) return null
  const check = <NavBarButton data={{icon: 'check'}} label="Done editing" onPress={finish} />
  if (mode === 'code') {
    return (
      <ScreenFrame title={title} cannotNavigateBack RightButton={check} outerStyle={{backgroundColor: 'black'}}>
        <RawMode blocks={blocks} replace={replace} save={finish} />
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
            data={{icon: icons.settings}}
            label="Edit this screen"
            position="left"
            onPress={askForSettings}
          />
        )
      }
      RightButtonSecondary={
        open === null ? (
          <NavBarButton
            data={{
              icon: isPreview ? icons['eye-off-outline'] : icons['eye-outline'],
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
      RightButton={check}
      outerStyle={{backgroundColor: backgroundColor || 'white'}}
    >
      {isPreview ? (
        <ContentPreview
          navName={navName}
          blocks={blocks}
          sheets={sheets}
          search={search}
          FormSubmitButton={FormSubmitButton}
        />
      ) : (
        <FeedsContext value={feeds}>
          <EditableList
            list={list}
            dispatch={dispatch}
            conversation={conversation}
            isForm={FormSubmitButton !== undefined}
            scrolled={scrolled}
            editAsText={() => setMode('code')}
          />
        </FeedsContext>
      )}
    </ScreenFrame>
  )
}
