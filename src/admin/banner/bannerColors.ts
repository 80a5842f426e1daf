import type {EditedBanner} from '#/blocks/EditableBanner'
import {Rex} from '#/services/Rex'
import {blackOrWhiteOn} from '#/ui/readable'

export const translucent = 'rgba(0,0,0,0.3)'

/** The action button's colour for each type of banner. */
export const buttonColors = {informational: '#dea300', urgent: 'darkred', fun: 'green', translucent: 'white'}
export type BannerType = keyof typeof buttonColors

/** The background colour for a type of banner. Undefined if the app has set none. */
export const backgroundOf = (type: string) =>
  type === 'translucent' ? translucent : Rex.getConfig()?.colors?.bannerMessage?.[type]

/**
 * Changes the banner's background colour. The text becomes black or white for contrast, or stays as it is if no colour
 * is given.
 */
export function withColor(banner: EditedBanner, backgroundColor?: string): EditedBanner {
  if (!backgroundColor) return {...banner, backgroundColor}
  const {textItem} = banner
  const style = {...textItem.style, color: blackOrWhiteOn(backgroundColor)}
  return {...banner, backgroundColor, textItem: {...textItem, style}}
}

export const withType = (banner: EditedBanner, type: BannerType): EditedBanner => ({
  ...withColor(banner, backgroundOf(type)),
  type,
  buttonItem: {...banner.buttonItem, color: buttonColors[type]},
})
