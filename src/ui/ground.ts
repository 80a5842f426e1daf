import {createContext, use} from 'react'
import type {TextStyle} from 'react-native'
import {getConfig} from '#/core/session'
import {buttonColor} from './accentColor'
import {asTextOnWhite, isLostOn, readableOn, visibleOn} from './readable'

/** The colour behind an element. Undefined on a picture, null while one may be loading. */
export const Ground = createContext<unknown>(undefined)

/** Black on light grounds, otherwise white. On pictures white is made readable by `usePlate` or `useInkStyle`. */
export const useInk = () => readableOn(use(Ground))

/** A dark plate behind white elements on a picture, which may be as bright as they are. */
export const usePlate = () => (use(Ground) === undefined ? plate : undefined)
const plate: TextStyle = {
  width: 'auto',
  maxWidth: '100%',
  alignSelf: 'center',
  paddingHorizontal: 6,
  borderRadius: 6,
  backgroundColor: 'rgba(0, 0, 0, 0.35)',
  overflow: 'hidden',
}

/** The app's own colour, or another, for texts and icons: darker where it would be lost on light ground. */
export function useAccent(color: string = buttonColor()) {
  return useInk() === 'black' ? asTextOnWhite(color) : color
}

/** How a button in the app's own colour is filled: with an edge where it would be lost on its ground. */
export function useFill(backgroundColor: string = buttonColor()) {
  const ground = use(Ground)
  const edge = {borderWidth: 1, borderColor: visibleOn(ground, backgroundColor)}
  return {backgroundColor, ...(isLostOn(ground, backgroundColor) && edge)}
}

/** The app's colour for headings and the marks beside them, unless it would be lost there. */
export function useHeadingColor() {
  const ground = use(Ground)
  const color = getConfig()?.colors?.text
  return color ? visibleOn(ground, color) : readableOn(ground ?? 'white')
}

/** For texts that may stand on a picture: white gets a shadow to be readable on any. */
export function useInkStyle() {
  const color = useInk()
  return color === 'white' ? {color, textShadowColor: 'black', textShadowRadius: 3} : {color}
}
