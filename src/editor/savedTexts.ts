import {filterAllowedPortals, isHiddenFromAll} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import type {Draft} from './draft'
import {nounOf} from './settingsProps'

/** The message after a screen was saved. */
export function savedMessage({navName}: Draft, portal: PortalMetadata) {
  if (navName) return 'The screen has been updated.'
  return filterAllowedPortals([portal]).length > 0
    ? 'The new screen has been created (and the portal has been added to your home screen).'
    : 'The new screen has been created. It doesn\'t show on your own home screen: open "All screens" among your superpowers to find it.'
}

/** The message after a screen was added to all home screens. Some members may still not see it there. */
export function addedForEveryoneMessage(draft: Draft, portal: PortalMetadata) {
  const sentence = "This portal has been added to everyone's home screen."
  if (portal.restrictedToFeedSubscribers) {
    const [who, button] =
      nounOf(draft) === 'chat'
        ? ['users in this chat', 'Manage Members']
        : ['users subscribed to this feed', 'Manage Subscribers']
    return `${sentence} Only ${who} see it there: choose them with "${button}" in its settings.`
  }
  if (isHiddenFromAll(portal)) return `${sentence} Nobody sees it there while it's hidden.`
  return portal.allowedAccountTypes ? `${sentence} Only account types with access see it there.` : sentence
}
