import type {LinkPreviewProps} from './LinkPreview'

/** Browsers keep the pages of other sites from being read. */
export const LinkPreview = (_: LinkPreviewProps) => null
