import type {PortalMetadata} from '#/core/records'
import {compareTexts} from '#/core/text'

/** Sorts by character code, so capital letters come first. */
export const byTitle = (a: PortalMetadata, b: PortalMetadata) => compareTexts(a.txtName, b.txtName)
