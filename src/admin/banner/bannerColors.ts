import type {EditedBanner} from '#/blocks/EditableBanner'
import {Rex} from '#/services/Rex'
import {readableOn} from '#/ui/readable'

export const translucent = 'rgba(0,0,0,0.3)'

/** The colour that the action button takes with each type of banner. */
export const buttonColors = {informational: '#dea300', urgent: 'darkred', fun: 'green', translucent: 'white'}
export type BannerType = keyof typeof buttonColors

/** What the app has chosen for a type, if anything. */
export const backgroundOf = (type: string) =>
  type === 'translucent' ? translucent : Rex.getConfig()?.colors?.bannerMessage?.[type]

/** The banner on another colour, with its text in black or white to match. Without a colour the text stays as it is. */
export function inColor(banner: EditedBanner, backgroundColor?: string): EditedBanner {
  if (!backgroundColor) return {...banner, backgroundColor}
  const {textItem} = banner
  const style = {...textItem.style, color: readableOn(backgroundColor)}
  return {...banner, backgroundColor, textItem: {...textItem, style}}
}

export const ofType = (banner: EditedBanner, type: BannerType): EditedBanner => ({
  ...inColor(banner, backgroundOf(type)),
  type,
  buttonItem: {...banner.buttonItem, color: buttonColors[type]},
})
