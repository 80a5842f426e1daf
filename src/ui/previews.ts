import {type ComponentType, createContext} from 'react'
import type {GlobalConfig} from '#/core/records'

/** A screen with values that aren't stored yet. */
export type PreviewedScreen = {
  portalType?: string
  navName?: string
  contentTitle?: string
  portalContent?: object
  /** For the home screen, which follows the app's settings. */
  globalConfigOverride?: GlobalConfig
}

/**
 * The screens that have a preview, by the type that portals store. `app/` fills this, since nothing below it may import
 * screens.
 */
export const PreviewsContext = createContext<Record<string, ComponentType<PreviewedScreen> | undefined>>({})

/** Whether this is only a picture of a screen: its bar takes in no messages. */
export const IsPreview = createContext(false)
