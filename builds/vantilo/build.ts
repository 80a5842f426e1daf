/*
 * Provides the platform's settings, unchanged, as a build.
 */
import {platform} from '../settings.ts'

/**
 * The same object as `platform`, not a copy.
 */
export const build = platform
