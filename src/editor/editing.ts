import type {PortalMetadata} from '#/core/records'
import type {Content, Draft, PendingUploads} from './draft'

type Changes = {metadata?: Partial<PortalMetadata>; content?: Partial<Content>; awaited?: PendingUploads}

/** The props of every group of settings. */
export type Editing = {
  draft: Draft
  change: (changes: Changes, effect?: {renewsPreview: true}) => void
}

/** The word for the screen within a sentence. */
export const nounOf = ({metadata, content}: Draft) =>
  metadata.portalType === 'activityFeed' ? (content.feedType === 'chat' ? 'chat' : 'feed') : 'screen'
