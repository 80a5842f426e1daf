import {usePreventRemove} from '@react-navigation/native'
import {type ComponentProps, type ReactElement, useEffect, useEffectEvent, useMemo, useRef, useState} from 'react'
import {View} from 'react-native'
import type {ListedBlock, StoredBlock} from '#/core/blocks'
import {icons} from '#/core/icons'
import type {Navigation, Routes} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {showDialog} from '#/ui/AlertModal'
import {NavBar} from '#/ui/NavBar'
import {NavBarButton} from '#/ui/NavBarButton'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {save} from '#/ui/save'
import {useAskBeforeClosing} from '#/ui/useAskBeforeLeaving'
import type {ContentList} from '../ContentList'
import {FeedsContext, readSheets, unfiltered} from '../feed/feeds'
import {saveBlocks, withoutFiles} from '../files'
import {mergeBlocks} from '../mergeBlocks'
import {useConversation} from './ai/useConversation'
import {ContentPreview} from './ContentPreview'
import {EditableList} from './EditableList'
import {RawMode} from './RawMode'
import {useEditedList} from './useEditedList'

type Shown = Pick<ComponentProps<typeof ContentList>, 'blocks' | 'sheets'>

type Props = {
  navigation: Navigation
  navName: string
  /** The other fields of the stored content, which saving keeps. */
  frame: {title?: string; backgroundColor?: string; [field: string]: unknown}
  content: Shown
  search: ComponentProps<typeof ContentList>['search']
  /** Shows the saved content on the screen itself. */
  show: (content: Partial<Shown>) => void
  /** A closed editor stays mounted, with unsaved text and the conversation with the AI. */
  isOpen: boolean
  setIsOpen: (isOpen: boolean) => void
  openSettings: () => void
  /** For a screen that is still a draft: takes the blocks, and nothing is stored. */
  updateContent?: NonNullable<Routes['dynamic']['portalOverride']>['updateContent']
  /** A form's button, below the last block. */
  FormSubmitButton?: ReactElement
}

/** Edits that the server refused, by screen: they are there again when the editor of that screen opens next. */
const refused = new Map<string, {kept: ListedBlock[]; blocks: ListedBlock[]}>()

/** Changes the blocks of a screen where they stand. */
export function ContentEditor({
  navigation,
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
  const {title, backgroundColor} = frame
  const {sheets} = content
  const [list, dispatch] = useEditedList(content.blocks)
  const {blocks, kept, open} = list
  const replace = (next: StoredBlock[]) => dispatch({do: 'replace', blocks: next})
  const conversation = useConversation(blocks, replace)
  const [mode, setMode] = useState<'blocks' | 'preview' | 'code'>('blocks')
  const scrolled = useRef(0)
  const log = (event: string, action: string) => Analytics.logEvent(`touch_dynamic_${event}`, {key: navName, action})

  const place = `${School.getDatabaseAppID()}/${navName}`
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, over the stored list, which can still be gone back to.
  useEffect(() => {
    const unsaved = refused.get(place)
    if (unsaved) replace(mergeBlocks(unsaved.kept, unsaved.blocks, content.blocks))
  }, [])

  /** The last save, which may still be on its way: the blocks that it has stored, or null. */
  const saving = useRef<Promise<StoredBlock[] | null>>(undefined)
  // The stored blocks that the editor began with. It takes newer ones only when it opens.
  const loaded = useRef(content.blocks)
  // biome-ignore lint/correctness/useExhaustiveDependencies: what comes while somebody writes waits until they save.
  useEffect(() => {
    if (!isOpen || refused.has(place) || loaded.current === content.blocks) return
    loaded.current = content.blocks
    saving.current = undefined
    dispatch({do: 'load', blocks: content.blocks})
  }, [isOpen])

  const [readings, setReadings] = useState(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: read when somebody asks for it, not at every keystroke.
  useEffect(() => {
    if (readings === 0) return
    let isNewest = true
    void readSheets(blocks).then(rows => {
      if (isNewest) show({sheets: rows})
    })
    return () => {
      isNewest = false
    }
  }, [readings])
  const feeds = useMemo(
    () => ({...unfiltered, rows: sheets, readAgain: () => setReadings(number => number + 1)}),
    [sheets],
  )

  const leave = (shown: ListedBlock[]) => {
    Database.addTask('editPortal', 'done').catch(() => {})
    if (open) dispatch({do: 'close', key: open})
    setMode('blocks')
    loaded.current = shown
    show({blocks: shown})
    setIsOpen(false)
  }
  const discard = () => {
    refused.delete(place)
    dispatch({do: 'discard'})
    leave(kept)
  }
  const saveAll = async () => {
    leave(blocks)
    let merged: StoredBlock[] = blocks
    const changeBlocks = Database.laterBlocksChange()
    const earlier = saving.current
    const write = async () => {
      // This was written over the save before, which only now has ended.
      const known = withoutFiles((await earlier) ?? kept)
      const mine = withoutFiles(blocks)
      await changeBlocks(navName, theirs => {
        merged = mergeBlocks(known, mine, theirs)
        return Util.cleanPortalContent({content: merged}).content
      })
      return {navName}
    }
    const isSaved = save(saveBlocks(blocks, write), {
      sentence: "We couldn't save your changes. They are still there when you edit this screen.",
      undo: () => {
        refused.set(place, {kept, blocks})
        setIsOpen(true)
      },
    })
    saving.current = isSaved.then(isStored => (isStored ? blocks : null))
    if (!(await isSaved)) return false
    refused.delete(place)
    haptics.success()
    // If the editor was opened again meanwhile, it has newer blocks.
    if (loaded.current === blocks) {
      dispatch({do: 'keep', blocks})
      show({blocks: merged})
    }
    return true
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
        onPress: async () => {
          log('editPortal', 'save')
          if (await saveAll()) openSettings()
        },
      },
      cancel: {text: '✋ Nevermind', onPress: () => log('editPortal', 'cancel')},
    })

  const isUnsaved = isOpen && blocks !== kept
  useAskBeforeClosing(isUnsaved)
  usePreventRemove(isUnsaved && !updateContent, askToSave)
  // Hands the blocks to the screen editor, whichever way this screen closes.
  const handBack = useEffectEvent(() => updateContent?.({content: blocks, title, backgroundColor}))
  useEffect(() => navigation.addListener('beforeRemove', () => handBack()), [navigation])
  const finish = updateContent ? () => navigation.goBack() : askToSave

  if (!isOpen) return null
  const check = <NavBarButton data={{icon: 'check'}} label="Done editing" onPress={finish} />
  if (mode === 'code') {
    return (
      <ScreenFrame
        navbar={<NavBar navigation={navigation} text={title} cannotNavigateBack RightButton={check} />}
        outerStyle={{backgroundColor: 'black'}}
      >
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
      navbar={
        <NavBar
          navigation={navigation}
          text={title}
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
              // Keeps the button's room, or the title would jump.
              <View />
            )
          }
          RightButton={check}
        />
      }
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
            navigation={navigation}
            isForm={FormSubmitButton !== undefined}
            setAlert={showDialog}
            scrolled={scrolled}
            editAsText={() => setMode('code')}
          />
        </FeedsContext>
      )}
    </ScreenFrame>
  )
}
