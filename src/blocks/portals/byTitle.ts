import type {PortalMetadata} from '#/core/records'
import {compareStrings} from '#/core/text'

/** Sorts by character code, so capital letters come first. */
export const byTitle = (a: PortalMetadata, b: PortalMetadata) => compareStrings(a.txtName, b.txtName)
