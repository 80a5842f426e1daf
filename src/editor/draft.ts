import type {StoredBlock} from '#/core/blocks'
import type {PortalMetadata} from '#/core/records'
import {changedFields} from '#/core/threeWayMerge'
import type {FeedContent} from '#/data/activityFeeds'
import type {EventSources} from '#/data/events'
import {Util} from '#/services/Util'
import type {PickedPDF} from '#/ui/CustomDocumentPicker'

export type Content = EventSources &
  FeedContent & {
    /** Only for custom screens, which are made of blocks. */
    content?: StoredBlock[]
    /** Only for web pages and documents. */
    url?: string
    documentName?: string
    /** Only for web pages. */
    openURLExternally?: boolean
    /** Only for calendars. */
    splitUpMultiDayEvents?: boolean
  }

/** A screen that is being edited. A new one has no `navName`. */
export type Draft = {
  navName?: string
  metadata: PortalMetadata
  content: Content
  /** Files that are still uploading. If the draft is saved meanwhile, their URLs are stored later. */
  pendingUploads?: PendingUploads
}

export type PendingUploads = {
  /** The local file of the icon. */
  icon?: string | null
  document?: PickedPDF | null
}

export const emptyDraft: Draft = {
  metadata: {txtName: 'Screen', imgName: 'web', icon: 'web', portalType: 'webNav'},
  content: {title: 'Screen', backgroundColor: '#ffffff'},
}

/** The name of the screen's type, such as "Web Page" or "Events". */
export const typeName = ({metadata}: Draft) => Util.portalTypeToDetails(metadata.portalType).name

/**
 * Whether the draft can be saved. It must be new or have changes. There are other conditions for some types:
 * - a document screen needs a document;
 * - a new calendar needs a source;
 * - for a new custom screen, the block editor must have been opened.
 * @param hasOpenedBlockEditor also counts as a change.
 */
export function canSave(draft: Draft, stored: Draft, hasOpenedBlockEditor: boolean) {
  const {navName, metadata, content, pendingUploads = {}} = draft
  if (!navName && metadata.portalType === 'dynamic') return hasOpenedBlockEditor
  if (!navName && metadata.portalType === 'events') {
    return Boolean(content.googleCalendarID || content.iCalURL || content.googleCalendarIDs?.length)
  }
  if (metadata.portalType === 'pdfDocument' && !content.url && !pendingUploads.document) return false
  return (
    !navName ||
    Boolean(pendingUploads.icon || pendingUploads.document) ||
    hasOpenedBlockEditor ||
    changedFields(stored.metadata, metadata).length > 0 ||
    changedFields(stored.content, content).length > 0
  )
}

/** Returns the draft with the stored title if the user has removed it, since the screen's tile needs a name. */
export function ensureTitle(draft: Draft, {metadata: {txtName}, content: {title}}: Draft): Draft {
  if (draft.metadata.txtName?.trim()) return draft
  return {...draft, metadata: {...draft.metadata, txtName}, content: {...draft.content, title}}
}

/**
 * The content as it is stored. If the list of calendars has a single entry, `googleCalendarID` is stored instead.
 * `cleanPortalContent` removes the fields of blocks that only the editor needs.
 */
export function contentToStore({googleCalendarIDs, ...content}: Content) {
  const [first, ...more] = googleCalendarIDs ?? []
  if (first !== undefined && more.length === 0) return Util.cleanPortalContent({...content, googleCalendarID: first})
  return Util.cleanPortalContent({...content, ...(googleCalendarIDs && {googleCalendarIDs})})
}
