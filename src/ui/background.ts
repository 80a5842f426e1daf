import {createContext, use} from 'react'
import type {TextStyle} from 'react-native'
import {getConfig} from '#/core/session'
import {buttonColor} from './appColors'
import {asTextOnWhite, blackOrWhiteOn, isHardToSeeOn, visibleColorOn} from './readable'

/** The background colour behind an element. Undefined on an image, null until it is known whether there is an image. */
export const BackgroundContext = createContext<unknown>(undefined)

/**
 * Text colour: black on light backgrounds, otherwise white. Where the background may be an image, `useTextBackdrop` or
 * `useTextColorStyle` make white text legible.
 */
export const useTextColor = () => blackOrWhiteOn(use(BackgroundContext))

/** A dark background for white elements on an image, since the image may be just as bright. */
export const useTextBackdrop = () => (use(BackgroundContext) === undefined ? backdrop : undefined)
const backdrop: TextStyle = {
  width: 'auto',
  maxWidth: '100%',
  alignSelf: 'center',
  paddingHorizontal: 6,
  borderRadius: 6,
  backgroundColor: 'rgba(0, 0, 0, 0.35)',
  overflow: 'hidden',
}

/** The app's colour, or another one, for texts and icons: darkened if it would be hard to see on a light background. */
export function useAccentColor(color: string = buttonColor()) {
  return useTextColor() === 'black' ? asTextOnWhite(color) : color
}

/** Style of a button in the app's colour: with a border if it would be hard to see on the background. */
export function useButtonFill(backgroundColor: string = buttonColor()) {
  const background = use(BackgroundContext)
  const edge = {borderWidth: 1, borderColor: visibleColorOn(background, backgroundColor)}
  return {backgroundColor, ...(isHardToSeeOn(background, backgroundColor) && edge)}
}

/** The app's colour for headings and the icons beside them, unless it would be hard to see on the background. */
export function useHeadingColor() {
  const background = use(BackgroundContext)
  const color = getConfig()?.colors?.text
  return color ? visibleColorOn(background, color) : blackOrWhiteOn(background ?? 'white')
}

/** Style of text that may stand on an image: white text gets a shadow, so that it is legible on any image. */
export function useTextColorStyle() {
  const color = useTextColor()
  return color === 'white' ? {color, textShadowColor: 'black', textShadowRadius: 3} : {color}
}
