import {alertConflicts} from '#/blocks/alertConflicts'
import {saveBlocks} from '#/blocks/files'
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
import {Util} from '#/services/Util'
import {watched} from '#/ui/save'
import {saveAfterUpload} from '#/ui/uploads'
import {type Content, contentToStore, type Draft, titled} from './draft'
import {mergeListings} from './mergeListings'
import {savedMessage} from './savedTexts'

type Leaving = {
  draft: Draft
  /** The screen as it was stored when the editor opened. */
  stored: Draft
  onStored: () => void
}

/**
 * Saves a draft. A new screen is also added to the user's own home screen. Files that are still uploading are added
 * once they are uploaded.
 */
export async function storeDraft({draft: written, stored, onStored}: Leaving) {
  const draft = titled(written, stored)
  const changeContent = Database.laterContentChange()
  const changeListing = Database.laterListingChange()
  const portal = await watched(
    saveBlocks(Object.values(draft.content.content ?? []), blocks =>
      write({...draft, content: withBlocks(draft.content, blocks)}, stored),
    ),
  )

  onStored()

  const {icon, document} = draft.awaited ?? {}
  if (icon) void saveAfterUpload(icon, iconURL => changeListing(portal.navName, {iconURL})).then(onStored)
  if (document) {
    const {file, name: documentName} = document
    void saveAfterUpload(file, url => changeContent(portal.navName, now => ({...now, url, documentName})))
  }
  return portal
}

/** Only custom screens and forms have this field. */
const withBlocks = (content: Content, blocks: StoredBlock[]) =>
  blocks.length > 0 ? {...content, content: blocks} : content

const mergeContents = (...contents: [stored: Content, mine: Content, theirs: Content]) => {
  const [stored = [], mine = [], theirs = []] = contents.map(({content}) => Object.values(content ?? []))
  return mergeBlocks(stored, mine, theirs)
}

/**
 * Loads the stored blocks and merges them with those of the draft. Without a connection, returns the blocks that the
 * editor already has.
 */
export async function newestBlocks({navName, metadata, content}: Draft, stored: Draft) {
  const reading = navName ? Database.getPortalContentNew<Content>(navName) : null
  const newest = await Promise.race([reading, sleep(3000).then(() => null)]).catch(() => null)
  if (!newest) return {theirs: stored.content.content, blocks: content.content}
  const {blocks, conflicts} = mergeContents(stored.content, content, newest)
  alertConflicts(metadata.txtName, conflicts)
  return {theirs: newest.content, blocks}
}

async function write({navName, metadata, content}: Draft, stored: Draft): Promise<Portal> {
  const eventDetails = {key: navName, title: metadata.txtName}
  haptics.success()
  if (navName) {
    Analytics.logEvent('touch_editPortal_saveChanges', eventDetails)
    Database.addTask('editPortal', 'done').catch(() => {})
    // Merges the draft with what others have changed since the editor opened, which may be hours ago.
    let disputes: MergeConflict[] = []
    const listing = await Database.updatePortal(
      theirs => mergeListings(stored.metadata, metadata, theirs),
      (theirs: Content) => {
        const joined = mergeContents(stored.content, content, theirs)
        disputes = joined.conflicts
        return contentToStore({...threeWayMerge(stored.content, content, theirs), content: joined.blocks})
      },
      navName,
    )
    alertConflicts(metadata.txtName, disputes)
    return {...listing, navName}
  }
  Analytics.logEvent('touch_editPortal_create', eventDetails)
  Database.addTask('createNewPortal', 'done').catch(() => {})
  // Loaded before the screen is stored: if this fails, nothing has happened yet.
  const shown = Rex.getHomePortals()
  const home = shown.length > 0 ? shown : await Database.getUserPortals()
  const portal = await Database.addPortal(metadata, contentToStore(content))
  Database.userCustomizedHomeScreen().catch(() => {})
  // If the app's default home screen follows this user's own one, this also adds the new screen to the default.
  Rex.orderChanged([...home, portal], home)
  return portal
}

/** Asks about unsaved changes after the editor was closed. */
export const askToSave = (leaving: Leaving) =>
  Util.alert(
    'Just checking...',
    `Did you mean to save ${leaving.draft.navName ? 'those edits' : 'that new screen'} you just made?`,
    [
      {text: '💥 Discard', style: 'destructive'},
      {text: '💾 Save', style: 'cancel', onPress: () => void saveAfterClosing(leaving)},
    ],
  )

async function saveAfterClosing(leaving: Leaving) {
  try {
    const portal = await storeDraft(leaving)
    Util.alert('Changes saved 👍', savedMessage(leaving.draft, portal))
  } catch (failure) {
    askToTryAgain(leaving, failure)
  }
}

/** Offers to save again after the editor was closed. The draft is only in `leaving` by then. */
export function askToTryAgain(leaving: Leaving, failure: unknown) {
  if (failure instanceof RefusedError) return Util.alert('Uh oh! 😕', failure.message)
  Util.alert('Uh oh! 😕', "We couldn't save your screen. Would you like to try again?", [
    {text: '💥 Discard', style: 'destructive'},
    {text: 'Try Again', style: 'cancel', onPress: () => void saveAfterClosing(leaving)},
  ])
}
