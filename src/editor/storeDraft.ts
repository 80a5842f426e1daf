import {saveBlocks} from '#/blocks/files'
import {mergeBlocks} from '#/blocks/mergeBlocks'
import {arrangeHome} from '#/blocks/portals/arrangeHome'
import type {Portal} from '#/core/records'
import {sleep} from '#/core/sleep'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {storeArrival} from '#/ui/uploads'
import {type Content, contentToStore, type Draft} from './draft'

/** What the person is told once a draft is stored. */
export const savedMessage = ({navName}: Draft) =>
  navName
    ? 'The screen has been updated.'
    : 'The new screen has been created (and the portal has been added to your home screen).'

type Leaving = {
  draft: Draft
  /** What the draft was made of. */
  stored: Draft
  onStored: () => void
}

/**
 * Stores it, and puts a new screen on the home screen of whoever made it. Files that are still on their way follow by
 * themselves.
 */
export async function storeDraft({draft, stored, onStored}: Leaving) {
  const changeContent = Database.laterContentChange()
  const changeListing = Database.laterListingChange()
  const newest = await withNews(draft, stored)
  const {content} = newest
  const portal = await saveBlocks(Object.values(content.content ?? []), blocks =>
    write({...newest, content: blocks.length > 0 ? {...content, content: blocks} : content}),
  )

  onStored()

  const {icon, document} = draft.awaited ?? {}
  if (icon) void storeArrival(icon, iconURL => changeListing(portal.navName, {iconURL})).then(onStored)
  if (document) {
    const {file, name: documentName} = document
    void storeArrival(file, url => changeContent(portal.navName, now => ({...now, url, documentName})))
  }
  return portal
}

/** What was changed here, and all else as others have left it meanwhile: an editor may stay open overnight. */
async function withNews(draft: Draft, stored: Draft): Promise<Draft> {
  const {navName, metadata, content} = draft
  if (!navName) return draft
  const [newMetadata, newContent] = await Promise.all([
    Database.getPortalMetadata(navName),
    Database.getPortalContentNew<Content>(navName),
  ])
  // Whoever deleted it meanwhile finds it again as a whole.
  if (!newMetadata || !newContent) return draft
  return {
    ...draft,
    metadata: {...newMetadata, ...changes(stored.metadata, metadata)},
    content: {
      ...newContent,
      ...changes(stored.content, content),
      content: mergedBlocks(stored.content, content, newContent),
    },
  }
}

const mergedBlocks = (...contents: [stored: Content, mine: Content, theirs: Content]) => {
  const [stored = [], mine = [], theirs = []] = contents.map(({content}) => Object.values(content ?? []))
  return mergeBlocks(stored, mine, theirs)
}

/** What there is to edit by now. Without a line, what was read before has to do. */
export async function newestBlocks({navName, content}: Draft, stored: Draft) {
  const reading = navName ? Database.getPortalContentNew<Content>(navName) : null
  const newest = await Promise.race([reading, sleep(3000).then(() => null)]).catch(() => null)
  return newest ? mergedBlocks(stored.content, content, newest) : content.content
}

/** The fields that differ; those that are gone are undefined. */
const changes = <Fields extends object>(before: Fields, after: Fields): Partial<Fields> =>
  Object.fromEntries(
    Object.keys({...before, ...after})
      .map(field => field as keyof Fields)
      .filter(field => JSON.stringify(before[field]) !== JSON.stringify(after[field]))
      .map(field => [field, after[field]]),
  ) as Partial<Fields>

async function write({navName, metadata, content}: Draft): Promise<Portal> {
  const told = {key: navName, title: metadata.txtName}
  haptics.success()
  if (navName) {
    Analytics.logEvent('touch_editPortal_saveChanges', told)
    Database.addTask('editPortal', 'done').catch(() => {})
    await Database.updatePortal({...metadata, navName}, contentToStore(content))
    return {...metadata, navName}
  }
  Analytics.logEvent('touch_editPortal_create', told)
  Database.addTask('createNewPortal', 'done').catch(() => {})
  // Read first: once the screen is stored, nothing may stop it from getting there.
  const shown = Rex.getHomePortals()
  const home = shown.length > 0 ? shown : await Database.getUserPortals()
  const portal = await Database.addPortal(metadata, contentToStore(content))
  arrangeHome([...home, portal])
  return portal
}

/** Asked once the editor is gone with something that wasn't saved. */
export const askToSave = (leaving: Leaving) =>
  Util.alert(
    'Just checking...',
    `Did you mean to save ${leaving.draft.navName ? 'those edits' : 'that new screen'} you just made?`,
    [
      {text: '💥 Discard', style: 'destructive'},
      {text: '💾 Save', style: 'cancel', onPress: () => void saveLate(leaving)},
    ],
  )

async function saveLate(leaving: Leaving) {
  try {
    await storeDraft(leaving)
  } catch {
    return askToTryAgain(leaving)
  }
  Util.alert('Changes saved 👍', savedMessage(leaving.draft))
}

/** There is no editor any more that still holds what was made. */
export const askToTryAgain = (leaving: Leaving) =>
  Util.alert('Uh oh! 😕', "We couldn't save your screen. Would you like to try again?", [
    {text: '💥 Discard', style: 'destructive'},
    {text: 'Try Again', style: 'cancel', onPress: () => void saveLate(leaving)},
  ])
