import {saveBlocks} from '#/blocks/media/uploads'
import {arrangeHome} from '#/blocks/portals/arrangeHome'
import type {Portal} from '#/core/records'
import {haptics} from '#/device/haptics'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {type Content, contentToStore, type Draft} from './draft'

/** What the person is told once a draft is stored. */
export const savedMessage = ({navName}: Draft) =>
  navName
    ? 'The screen has been updated.'
    : 'The new screen has been created (and the portal has been added to your home screen).'

/** Stores it, and puts a new screen on the home screen of who made it. */
export async function storeDraft(draft: Draft) {
  const content = {...draft.content, ...(await newerBlocks(draft))}
  return saveBlocks(Object.values(content.content ?? []), blocks =>
    write({...draft, content: blocks.length > 0 ? {...content, content: blocks} : content}),
  )
}

/** Whoever only renames a screen takes nothing back that somebody else has written there meanwhile. */
async function newerBlocks({navName, content, hasOwnBlocks}: Draft): Promise<Pick<Content, 'content'>> {
  if (!navName || hasOwnBlocks || !content.content) return {}
  const stored = await Database.getPortalContentNew<Content>(navName)
  return stored ? {content: stored.content} : {}
}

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

type Leaving = {draft: Draft; onStored: () => void}

/** Asked once the editor is gone with something that wasn't saved. */
export const askToSave = ({draft, onStored}: Leaving) =>
  Util.alert(
    'Just checking...',
    `Did you mean to save ${draft.navName ? 'those edits' : 'that new screen'} you just made?`,
    [
      {text: '💥 Discard', style: 'destructive'},
      {text: '💾 Save', style: 'cancel', onPress: () => void saveLate({draft, onStored})},
    ],
  )

async function saveLate(leaving: Leaving) {
  try {
    await storeDraft(leaving.draft)
  } catch {
    return askToTryAgain(leaving)
  }
  leaving.onStored()
  Util.alert('Changes saved 👍', savedMessage(leaving.draft))
}

/** There is no editor any more that still holds what was made. */
export const askToTryAgain = (leaving: Leaving) =>
  Util.alert('Uh oh! 😕', "We couldn't save your screen. Would you like to try again?", [
    {text: '💥 Discard', style: 'destructive'},
    {text: 'Try Again', style: 'cancel', onPress: () => void saveLate(leaving)},
  ])
