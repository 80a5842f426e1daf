/*
 * Checks the messages that a teacher gets after creating a screen and after adding it to all home
 * screens. Each row pairs one kind of access with a pattern for either message, so the two can
 * differ: a screen for parents is missing from the teacher's own home screen.
 */
import {accountTypeOfNobody} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import {setConfig, setUserType} from '#/core/session'
import {addedForEveryoneMessage, savedMessage} from './savedTexts'

// Keeps the real backend module from being loaded through the imports.
jest.mock('#/data/backend', () => ({}))

const chat = {portalType: 'activityFeed', restrictedToFeedSubscribers: true} as const

test.each<[string, PortalMetadata, savedText: RegExp, addedText: RegExp]>([
  ['for all', {}, /added to your home screen/, /home screen\.$/],
  ['for parents', {allowedAccountTypes: {parent: true}}, /"All screens"/, /Only account types with access/],
  ['for teachers', {allowedAccountTypes: {teacher: true}}, /added to your home screen/, /Only account types/],
  ['hidden from all', {allowedAccountTypes: {[accountTypeOfNobody]: true}}, /"All screens"/, /Nobody sees it/],
  ['for the members of a chat', chat, /added to your home screen/, /Only users in this chat .*"Manage Members"/],
])('tells a teacher where to find a new screen %s', (_, metadata, savedText, addedText) => {
  // With this setting, screens can be limited to some account types.
  setConfig({granularSecurityEnabled: true})
  // The first message depends on whether the current user has access, so the session must be set
  // up before it is built.
  setUserType('teacher')
  // Without a `navName`, the draft counts as new, which selects the messages about creation. The
  // feed type matters only in the row with an `activityFeed`.
  const draft = {metadata, content: {feedType: 'chat' as const}}
  expect(savedMessage(draft, metadata)).toMatch(savedText)
  expect(addedForEveryoneMessage(draft, metadata)).toMatch(addedText)
})
