import type {LinkPreviewProps} from './LinkPreview'

/** Browsers don't allow reading pages of other sites, so there are no previews. */
export const LinkPreview = (_: LinkPreviewProps) => null
