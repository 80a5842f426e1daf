import {type ComponentRef, useEffect, useEffectEvent, useRef, useState} from 'react'
import {Keyboard, ScrollView, StyleSheet, View} from 'react-native'
import {RefusedError} from '#/core/outcomes'
import type {Portal} from '#/core/records'
import {Inert} from '#/device/Inert'
import {useBottomInset} from '#/device/insets'
import {keyboardDismissMode} from '#/device/keyboardDismissMode'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {save} from '#/ui/save'
import {useWarnBeforeUnload} from '#/ui/useAskBeforeLeaving'
import {useNavigation} from '#/ui/useNavigation'
import {canSave, type Draft, typeName} from './draft'
import {PreviewPane} from './preview/PreviewPane'
import {ResultPage} from './ResultPage'
import {AdvancedSettings} from './settings/AdvancedSettings'
import {EditorsSheet} from './settings/EditorsSheet'
import {Permissions} from './settings/Permissions'
import {TitleAndIcon} from './settings/TitleAndIcon'
import {TypeSettings} from './settings/TypeSettings'
import {useEditors} from './settings/useEditors'
import type {SettingsProps} from './settingsProps'
import {askToSave, askToTryAgain, mergeLatestBlocks, storeDraft} from './storeDraft'

type Props = {stored: Draft; onStored: () => void}

/**
 * Edits a draft of a screen, with a live preview. Only one setting is saved without pressing the button: which members
 * may edit the screen.
 */
export function ScreenEditor({stored: initial, onStored}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const [draft, setDraft] = useState(initial)
  const draftRef = useRef(draft)
  draftRef.current = draft
  /**
   * The stored screen on which the draft is based. Saving compares the draft with it, to write only what the user has
   * changed.
   */
  const [stored, setStored] = useState(initial)
  const [hasOpenedBlockEditor, setHasOpenedBlockEditor] = useState(false)
  const [previewVersion, setPreviewVersion] = useState(0)
  const [showsPreview, setShowsPreview] = useState(true)
  const [isSaving, setIsSaving] = useState(false)
  const [savedPortal, setSavedPortal] = useState<Portal | null>(null)
  const {value: privileges} = useRead(() => Database.fetchUserPrivileges(false), [])
  const editors = useEditors(draft.navName)
  const bottomInset = useBottomInset()

  const {navName, metadata} = draft
  const isDynamic = metadata.portalType === 'dynamic'
  const isSavable = canSave(draft, stored, hasOpenedBlockEditor)
  const eventDetails = {key: navName, title: metadata.txtName}
  useWarnBeforeUnload(isSavable && !savedPortal)

  // True as soon as the user saves or deletes the screen, and false again if saving failed and can be tried again.
  // While it is false, leaving this screen asks about unsaved changes.
  const isSavedOrDeleted = useRef(false)
  const isClosed = useRef(false)
  const settingsRef = useRef<ComponentRef<typeof ScrollView>>(null)
  const onLeave = useEffectEvent(() => {
    isClosed.current = true
    if (isSavable && !isSavedOrDeleted.current) askToSave({draft, stored, onStored})
  })
  useEffect(() => () => onLeave(), [])

  const change: SettingsProps['onChange'] = (changes, effect) => {
    setDraft(previous => ({
      ...previous,
      metadata: {...previous.metadata, ...changes.metadata},
      content: {...previous.content, ...changes.content},
      pendingUploads: {...previous.pendingUploads, ...changes.pendingUploads},
    }))
    if (effect?.restartsPreview) setPreviewVersion(count => count + 1)
  }

  const submit = async () => {
    isSavedOrDeleted.current = true
    Keyboard.dismiss()
    setIsSaving(true)
    try {
      setSavedPortal(await storeDraft({draft, stored, onStored}))
    } catch (error) {
      if (isClosed.current) return askToTryAgain({draft, stored, onStored}, error)
      setIsSaving(false)
      // The screen has been deleted. Saving would fail again, so leaving doesn't ask about it.
      if (error instanceof RefusedError) return Util.alert('Uh oh! 😕', error.message)
      isSavedOrDeleted.current = false
      Util.alert('Uh oh! 😕', "We couldn't save your screen. Please try again.")
    }
  }
  const editBlocks = async () => {
    Analytics.logEvent('touch_editPortal_editDynamicContent', {...eventDetails, isNew: !navName})
    const {theirs, blocks} = await mergeLatestBlocks(draft, stored)
    // While this was loading, the user may have left, or saved the draft.
    if (!navigation.isFocused() || isSavedOrDeleted.current) return
    setStored(previous => ({...previous, content: {...previous.content, content: theirs}}))
    change({content: {content: blocks}})
    setHasOpenedBlockEditor(true)
    navigation.push('dynamic', {
      portalOverride: {
        ...draftRef.current.content,
        content: blocks,
        updateContent: ({content}) => change({content: {content}}, {restartsPreview: true}),
      },
    })
  }
  const duplicate = async () => {
    Analytics.logEvent('touch_editPortal_duplicate', eventDetails)
    const {blocks} = await mergeLatestBlocks(draft, stored)
    if (isSavedOrDeleted.current) return
    setDraft(previous => {
      const title = `Copy of ${previous.metadata.txtName}`
      return {metadata: {...previous.metadata, txtName: title}, content: {...previous.content, content: blocks, title}}
    })
    // A new screen of blocks can be saved only after the block editor was opened. A copy can be saved as it is.
    setHasOpenedBlockEditor(true)
    setPreviewVersion(previewVersion + 1)
    settingsRef.current?.scrollTo({y: 0, animated: false})
  }
  const remove = async (id: string) => {
    Analytics.logEvent('touch_editPortal_delete', eventDetails)
    isSavedOrDeleted.current = true
    navigation.goBack()
    if (await save(Database.deletePortal(id), {title: 'Uh oh!'})) onStored()
  }
  const askToDelete = (id: string) =>
    showDialog({
      title: 'Just checking...',
      message: 'Are you sure you want to delete this portal?',
      // `cancel` only means that this is the left button.
      cancel: {text: '💥 Delete', onPress: () => void remove(id)},
      confirm: {text: '✋ Cancel'},
    })

  if (savedPortal) return <ResultPage {...{draft, privileges}} portal={savedPortal} onHomeChanged={onStored} />

  const settingsProps: SettingsProps = {draft, onChange: change}
  const manageableEditors = privileges?.ManageUsers ? editors : undefined
  return (
    <ScreenFrame
      title={`${navName ? 'Edit' : 'New'} ${typeName(draft)} Screen`}
      footer={editors.isOpen ? <EditorsSheet draft={draft} editors={editors} /> : null}
    >
      <PreviewPane
        draft={draft}
        version={previewVersion}
        isShown={showsPreview}
        onToggle={() => setShowsPreview(!showsPreview)}
      />
      <View style={styles.settings}>
        <ScrollView
          ref={settingsRef}
          contentContainerStyle={{paddingBottom: 40 + bottomInset}}
          showsVerticalScrollIndicator={false}
          keyboardDismissMode={keyboardDismissMode}
          keyboardShouldPersistTaps="handled"
        >
          <Inert isInert={isSaving}>
            <TitleAndIcon {...settingsProps} onOpenIconPicker={() => setShowsPreview(false)} />
            <TypeSettings {...settingsProps} showsEditorsSaved={editors.isSaved} />
            <Permissions {...settingsProps} editors={manageableEditors} />
            <AdvancedSettings {...settingsProps} />
            <View style={styles.actions}>
              {isDynamic ? (
                <Button
                  text={navName || hasOpenedBlockEditor ? 'Edit Content' : 'Add Content'}
                  textStyle={styles.bold}
                  onPress={editBlocks}
                />
              ) : null}
              <Button
                text={navName ? 'Save Changes' : 'Create'}
                busyText="Saving..."
                textStyle={styles.bold}
                isIncomplete={!isSavable}
                outline={!isSavable}
                onPress={submit}
              />
              {navName && privileges?.EditAllPortals ? (
                <>
                  {/* Disabled while there are unsaved changes, since only the copy would get them. */}
                  {metadata.portalType === 'activityFeed' ? null : (
                    <Button small outline text="Duplicate Screen" isIncomplete={isSavable} onPress={duplicate} />
                  )}
                  <Button
                    small
                    outline
                    text="Delete Screen"
                    color={Glob.get('dangerRed')}
                    onPress={() => askToDelete(navName)}
                  />
                </>
              ) : null}
            </View>
          </Inert>
        </ScrollView>
      </View>
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({
  settings: {flex: 6, paddingHorizontal: 15},
  actions: {marginTop: 30},
  bold: {fontWeight: 'bold'},
})
