import type {PortalMetadata} from '#/core/records'
import type {Content, Draft, PendingUploads} from './draft'

type Changes = {metadata?: Partial<PortalMetadata>; content?: Partial<Content>; pendingUploads?: PendingUploads}

/** The props of every group of settings in the screen editor. */
export type SettingsProps = {
  draft: Draft
  onChange: (changes: Changes, effect?: {restartsPreview: true}) => void
}

/** The word for the screen in texts for users: "chat", "feed" or "screen". */
export const nounOf = ({metadata, content}: Draft) =>
  metadata.portalType === 'activityFeed' ? (content.feedType === 'chat' ? 'chat' : 'feed') : 'screen'
