import {type ComponentType, createContext} from 'react'
import type {GlobalConfig} from '#/core/records'

/** A screen with values that haven't been stored yet. */
export type PreviewedScreen = {
  portalType?: string
  navName?: string
  contentTitle?: string
  portalContent?: object
  /** For the home screen, which depends on the app's settings. */
  globalConfigOverride?: GlobalConfig
}

/**
 * Screens that have a preview, by portal type. Exceptions: the home screen is listed as `root`, and the COVID-19 form
 * by its `navName`. `src/app` provides them, since no other folder may import screens.
 */
export const ScreenPreviewsContext = createContext<Record<string, ComponentType<PreviewedScreen> | undefined>>({})

/** Whether the screen is only a preview. Then it has no banner for new messages, and no button for its settings. */
export const IsPreviewContext = createContext(false)
