import type {TextBlock} from '#/core/blocks'
import type {Banner} from '#/core/records'
import {blackOrWhiteOn} from '#/ui/readable'

/** Black or white, for banner texts without a colour of their own. */
export function bannerTextColor({backgroundColor, type}: Banner) {
  if (backgroundColor) return blackOrWhiteOn(backgroundColor)
  return type === 'urgent' ? 'white' : 'black'
}

/** The message as a text block. Older banners store it without formatting. */
export const textBlockOf = (banner: Banner): TextBlock =>
  banner.textItem ?? {type: 'text', text: banner.text, style: {textAlign: 'center', color: bannerTextColor(banner)}}
