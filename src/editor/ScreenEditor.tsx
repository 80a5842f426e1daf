import {type ComponentRef, useEffect, useEffectEvent, useRef, useState} from 'react'
import {Keyboard, ScrollView, StyleSheet, View} from 'react-native'
import {RefusedError} from '#/core/outcomes'
import type {Portal} from '#/core/records'
import {keyboardDismissMode} from '#/device/dragHidesKeyboard'
import {Inert} from '#/device/Inert'
import {useBottomInset} from '#/device/insets'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {save} from '#/ui/save'
import {useBlockUnload} from '#/ui/useAskBeforeLeaving'
import {useNavigation} from '#/ui/useNavigation'
import {canSave, type Draft, typeName} from './draft'
import type {Editing} from './editing'
import {PreviewPane} from './preview/PreviewPane'
import {ResultPage} from './ResultPage'
import {AdvancedSettings} from './settings/AdvancedSettings'
import {EditorsSheet} from './settings/EditorsSheet'
import {KindSettings} from './settings/KindSettings'
import {Permissions} from './settings/Permissions'
import {TitleAndIcon} from './settings/TitleAndIcon'
import {useEditors} from './settings/useEditors'
import {askToSave, askToTryAgain, newestBlocks, storeDraft} from './storeDraft'

type Props = {stored: Draft; onStored: () => void}

/** Edits a draft of a screen, with a live preview. Only changes to the screen's editors are saved immediately. */
export function ScreenEditor({stored: initial, onStored}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const [draft, setDraft] = useState(initial)
  const newest = useRef(draft)
  newest.current = draft
  /** The stored screen on which the draft is based. If the database differs from it, others have made changes. */
  const [stored, setStored] = useState(initial)
  const [editedBlocks, setEditedBlocks] = useState(false)
  const [renewals, setRenewals] = useState(0)
  const [showsPreview, setShowsPreview] = useState(true)
  const [isSaving, setIsSaving] = useState(false)
  const [saved, setSaved] = useState<Portal | null>(null)
  const {value: privileges} = useRead(() => Database.fetchUserPrivileges(false), [])
  const editors = useEditors(draft.navName)
  const bottomInset = useBottomInset()

  const {navName, metadata} = draft
  const isDynamic = metadata.portalType === 'dynamic'
  const isSavable = canSave(draft, stored, editedBlocks)
  const eventDetails = {key: navName, title: metadata.txtName}
  useBlockUnload(isSavable && !saved)

  // Whether the draft was saved or deleted. Otherwise, the user is asked about unsaved changes after leaving.
  const isSettled = useRef(false)
  const isClosed = useRef(false)
  const settings = useRef<ComponentRef<typeof ScrollView>>(null)
  const leave = useEffectEvent(() => {
    isClosed.current = true
    if (isSavable && !isSettled.current) askToSave({draft, stored, onStored})
  })
  useEffect(() => () => leave(), [])

  const change: Editing['change'] = (changes, effect) => {
    setDraft(now => ({
      ...now,
      metadata: {...now.metadata, ...changes.metadata},
      content: {...now.content, ...changes.content},
      awaited: {...now.awaited, ...changes.awaited},
    }))
    if (effect?.renewsPreview) setRenewals(count => count + 1)
  }

  const submit = async () => {
    isSettled.current = true
    Keyboard.dismiss()
    setIsSaving(true)
    try {
      setSaved(await storeDraft({draft, stored, onStored}))
    } catch (failure) {
      if (isClosed.current) return askToTryAgain({draft, stored, onStored}, failure)
      setIsSaving(false)
      // The screen has been deleted, or the user has lost the privilege to edit it.
      if (failure instanceof RefusedError) return Util.alert('Uh oh! 😕', failure.message)
      isSettled.current = false
      Util.alert('Uh oh! 😕', "We couldn't save your screen. Please try again.")
    }
  }
  const editBlocks = async () => {
    Analytics.logEvent('touch_editPortal_editDynamicContent', {...eventDetails, isNew: !navName})
    const {theirs, blocks} = await newestBlocks(draft, stored)
    if (isClosed.current) return
    setStored(now => ({...now, content: {...now.content, content: theirs}}))
    change({content: {content: blocks}})
    setEditedBlocks(true)
    navigation.push('dynamic', {
      portalOverride: {
        ...newest.current.content,
        content: blocks,
        updateContent: ({content}) => change({content: {content}}, {renewsPreview: true}),
      },
    })
  }
  const duplicate = async () => {
    Analytics.logEvent('touch_editPortal_duplicate', eventDetails)
    const {blocks} = await newestBlocks(draft, stored)
    setDraft(now => {
      // The button was pressed twice while the blocks were loading.
      if (!now.navName) return now
      const title = `Copy of ${now.metadata.txtName}`
      return {metadata: {...now.metadata, txtName: title}, content: {...now.content, content: blocks, title}}
    })
    // Allows saving the copy without any change.
    setEditedBlocks(true)
    setRenewals(renewals + 1)
    settings.current?.scrollTo({y: 0, animated: false})
  }
  const remove = async (removed: string) => {
    Analytics.logEvent('touch_editPortal_delete', eventDetails)
    isSettled.current = true
    navigation.goBack()
    if (await save(Database.deletePortal(removed), {title: 'Uh oh!'})) onStored()
  }
  const askToDelete = (removed: string) =>
    showDialog({
      title: 'Just checking...',
      message: 'Are you sure you want to delete this portal?',
      cancel: {text: '💥 Delete', onPress: () => void remove(removed)},
      confirm: {text: '✋ Cancel'},
    })

  if (saved) return <ResultPage {...{draft, privileges}} portal={saved} onHomeChanged={onStored} />

  const editing: Editing = {draft, change}
  const manager = privileges?.ManageUsers === undefined ? undefined : editors
  return (
    <ScreenFrame
      title={`${navName ? 'Edit' : 'New'} ${typeName(draft)} Screen`}
      footer={editors.isOpen ? <EditorsSheet draft={draft} editors={editors} /> : null}
    >
      <PreviewPane
        draft={draft}
        renewals={renewals}
        isShown={showsPreview}
        onToggle={() => setShowsPreview(!showsPreview)}
      />
      <View style={styles.settings}>
        <ScrollView
          ref={settings}
          contentContainerStyle={{paddingBottom: 40 + bottomInset}}
          showsVerticalScrollIndicator={false}
          keyboardDismissMode={keyboardDismissMode}
          keyboardShouldPersistTaps="handled"
        >
          <Inert isInert={isSaving}>
            <TitleAndIcon {...editing} onPickIcon={() => setShowsPreview(false)} />
            <KindSettings {...editing} showsSavedEditors={editors.isSaved} />
            <Permissions {...editing} editors={manager} />
            <AdvancedSettings {...editing} />
            <View style={styles.actions}>
              {isDynamic ? (
                <Button
                  text={navName || editedBlocks ? 'Edit Content' : 'Add Content'}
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
              {navName && privileges?.EditAllPortals !== undefined ? (
                <>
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
