import type {PortalMetadata} from '#/core/records'
import {compareTexts} from '#/core/text'

/** By character code: capitals come before small letters. */
export const byTitle = (a: PortalMetadata, b: PortalMetadata) => compareTexts(a.txtName, b.txtName)
