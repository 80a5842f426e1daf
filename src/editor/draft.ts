import type {StoredBlock} from '#/core/blocks'
import {changedFields} from '#/core/changes'
import type {PortalMetadata} from '#/core/records'
import type {FeedContent} from '#/data/activityFeeds'
import type {EventSources} from '#/data/events'
import {Util} from '#/services/Util'
import type {Document} from '#/ui/CustomDocumentPicker'

export type Content = EventSources &
  FeedContent & {
    content?: StoredBlock[]
    // Pages and documents
    url?: string
    documentName?: string
    openURLExternally?: boolean
    splitUpMultiDayEvents?: boolean
  }

/** A screen while it is edited. Without a `navName` it is a new one. */
export type Draft = {
  navName?: string
  metadata: PortalMetadata
  content: Content
  /** Files that are still uploading: their addresses go into the draft when they arrive. */
  awaited?: Awaited
}

export type Awaited = {
  /** The picture for its icon. */
  icon?: string | null
  document?: Document | null
}

export const emptyDraft: Draft = {
  metadata: {txtName: 'Screen', imgName: 'web', icon: 'web', portalType: 'webNav'},
  content: {title: 'Screen', backgroundColor: '#ffffff'},
}

/** "Web Page", "Events": the kind of screen in words. */
export const typeName = ({metadata}: Draft) => Util.portalTypeToDetails(metadata.portalType).name

/**
 * Whether there is something to save, and all that such a screen needs.
 * @param editedBlocks whether the editor for blocks was open, which counts as a change.
 */
export function canSave(draft: Draft, stored: Draft, editedBlocks: boolean) {
  const {navName, metadata, content, awaited = {}} = draft
  if (!navName && metadata.portalType === 'dynamic') return editedBlocks
  if (!navName && metadata.portalType === 'events') {
    return Boolean(content.googleCalendarID || content.iCalURL || content.googleCalendarIDs?.length)
  }
  if (metadata.portalType === 'pdfDocument' && !content.url && !awaited.document) return false
  return (
    !navName ||
    Boolean(awaited.icon || awaited.document) ||
    editedBlocks ||
    changedFields(stored.metadata, metadata).length > 0 ||
    changedFields(stored.content, content).length > 0
  )
}

/** A screen whose title was emptied keeps the one before: its tile would have no name. */
export function titled(draft: Draft, {metadata: {txtName}, content: {title}}: Draft): Draft {
  if (draft.metadata.txtName?.trim()) return draft
  return {...draft, metadata: {...draft.metadata, txtName}, content: {...draft.content, title}}
}

/** The content as it is stored: a single calendar has a field of its own. */
export function contentToStore({googleCalendarIDs, ...content}: Content) {
  const [first, ...more] = googleCalendarIDs ?? []
  if (first !== undefined && more.length === 0) return Util.cleanPortalContent({...content, googleCalendarID: first})
  return Util.cleanPortalContent({...content, ...(googleCalendarIDs && {googleCalendarIDs})})
}
