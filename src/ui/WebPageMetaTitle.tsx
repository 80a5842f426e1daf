import {useEffect} from 'react'
import {showPageTitle} from '#/device/pageTitle'

/** Sets the title of the page in a browser while the screen is mounted. */
export function WebPageMetaTitle({title}: {title?: string | null}) {
  useEffect(() => (title ? showPageTitle(title) : undefined), [title])
  return null
}
