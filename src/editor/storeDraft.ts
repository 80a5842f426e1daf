import {alertConflicts} from '#/blocks/alertConflicts'
import {saveBlocksWithPendingUploads} from '#/blocks/files'
import {type MergeConflict, mergeBlocks} from '#/blocks/mergeBlocks'
import type {StoredBlock} from '#/core/blocks'
import {RefusedError} from '#/core/outcomes'
import type {Portal} from '#/core/records'
import {sleep} from '#/core/sleep'
import {threeWayMerge} from '#/core/threeWayMerge'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {withOfflineAlert} from '#/ui/save'
import {saveAfterUpload} from '#/ui/uploads'
import {type Content, contentToStore, type Draft, ensureTitle} from './draft'
import {mergeMetadata} from './mergeMetadata'
import {savedMessage} from './savedTexts'

type DraftToSave = {
  draft: Draft
  /** The stored screen on which the draft is based. */
  stored: Draft
  onStored: () => void
}

/**
 * Saves a draft. A new screen is also added to the user's own home screen. URLs of files that are still uploading are
 * added later.
 */
export async function storeDraft({draft: editedDraft, stored, onStored}: DraftToSave) {
  const draft = ensureTitle(editedDraft, stored)
  // Both change the app that is open now, even if the user has opened another app when the uploads end.
  const changeContent = Database.contentUpdater()
  const changeMetadata = Database.metadataUpdater()
  const portal = await withOfflineAlert(
    saveBlocksWithPendingUploads(Object.values(draft.content.content ?? []), blocks =>
      write({...draft, content: withBlocks(draft.content, blocks)}, stored),
    ),
  )

  onStored()

  const {icon, document} = draft.pendingUploads ?? {}
  // `onStored` updates the home screen, whose tile shows the icon.
  if (icon) void saveAfterUpload(icon, iconURL => changeMetadata(portal.navName, {iconURL})).then(onStored)
  if (document) {
    const {file, name: documentName} = document
    void saveAfterUpload(file, url => changeContent(portal.navName, previous => ({...previous, url, documentName})))
  }
  return portal
}

/** Adds the blocks to the content. An empty list isn't added, since most types of screens have no blocks. */
const withBlocks = (content: Content, blocks: StoredBlock[]) =>
  blocks.length > 0 ? {...content, content: blocks} : content

const mergeContents = (...contents: [stored: Content, mine: Content, theirs: Content]) => {
  const [stored = [], mine = [], theirs = []] = contents.map(({content}) => Object.values(content ?? []))
  return mergeBlocks(stored, mine, theirs)
}

/**
 * Loads the stored blocks (`theirs`) and merges them into those of the draft. If loading fails or takes more than three
 * seconds, returns the blocks of the draft.
 */
export async function mergeLatestBlocks({navName, metadata, content}: Draft, stored: Draft) {
  // "New" stands for the current database layout.
  const request = navName ? Database.getPortalContentNew<Content>(navName) : null
  const latestContent = await Promise.race([request, sleep(3000).then(() => null)]).catch(() => null)
  if (!latestContent) return {theirs: stored.content.content, blocks: content.content}
  const {blocks, conflicts} = mergeContents(stored.content, content, latestContent)
  alertConflicts(metadata.txtName, conflicts)
  return {theirs: latestContent.content, blocks}
}

async function write({navName, metadata, content}: Draft, stored: Draft): Promise<Portal> {
  const eventDetails = {key: navName, title: metadata.txtName}
  // Confirms the tap. The outcome isn't known yet.
  haptics.success()
  if (navName) {
    Analytics.logEvent('touch_editPortal_saveChanges', eventDetails)
    // Marks this task of the tutorial as done.
    Database.addTask('editPortal', 'done').catch(() => {})
    // Merges the draft with what others have changed since the editor opened, which may be hours ago.
    let conflicts: MergeConflict[] = []
    const storedMetadata = await Database.updatePortal(
      theirs => mergeMetadata(stored.metadata, metadata, theirs),
      (theirs: Content) => {
        const merged = mergeContents(stored.content, content, theirs)
        conflicts = merged.conflicts
        return contentToStore({...threeWayMerge(stored.content, content, theirs), content: merged.blocks})
      },
      navName,
    )
    alertConflicts(metadata.txtName, conflicts)
    return {...storedMetadata, navName}
  }
  Analytics.logEvent('touch_editPortal_create', eventDetails)
  Database.addTask('createNewPortal', 'done').catch(() => {})
  // Loaded before the screen is stored, so that a failure leaves nothing half done.
  const homePortals = Rex.getHomePortals()
  const currentPortals = homePortals.length > 0 ? homePortals : await Database.getUserPortals()
  const appID = School.getDatabaseAppID()
  const portal = await Database.addPortal(metadata, contentToStore(content))
  // If the user has opened another app meanwhile, its home screen must stay as it is.
  if (School.getDatabaseAppID() !== appID) return portal
  // From now on, the user's home screen no longer follows the app's default.
  Database.userCustomizedHomeScreen().catch(() => {})
  // Adds the new screen to the user's home screen. If the app uses this user's home screen as the default for
  // everybody, the default changes, too.
  Rex.orderChanged([...currentPortals, portal], currentPortals)
  return portal
}

/**
 * Asks about unsaved changes after the user has left the editor. "Save" has the style "cancel", so that the Escape key
 * saves the changes, too.
 */
export const askToSave = (unsaved: DraftToSave) =>
  Util.alert(
    'Just checking...',
    `Did you mean to save ${unsaved.draft.navName ? 'those edits' : 'that new screen'} you just made?`,
    [
      {text: '💥 Discard', style: 'destructive'},
      {text: '💾 Save', style: 'cancel', onPress: () => void saveAfterClosing(unsaved)},
    ],
  )

async function saveAfterClosing(unsaved: DraftToSave) {
  try {
    const portal = await storeDraft(unsaved)
    Util.alert('Changes saved 👍', savedMessage(unsaved.draft, portal))
  } catch (error) {
    askToTryAgain(unsaved, error)
  }
}

/**
 * Tells users who have left the editor that saving failed. Offers to try again, since the draft would be lost
 * otherwise. If the screen has been deleted, only says so.
 */
export function askToTryAgain(unsaved: DraftToSave, error: unknown) {
  if (error instanceof RefusedError) return Util.alert('Uh oh! 😕', error.message)
  Util.alert('Uh oh! 😕', "We couldn't save your screen. Would you like to try again?", [
    {text: '💥 Discard', style: 'destructive'},
    {text: 'Try Again', style: 'cancel', onPress: () => void saveAfterClosing(unsaved)},
  ])
}
