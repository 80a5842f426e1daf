import {useEffect} from 'react'
import {showPageTitle} from '#/device/pageTitle'

/** Names the page in a browser, for as long as its screen is there. */
export function WebPageMetaTitle({title}: {title?: string | null}) {
  useEffect(() => (title ? showPageTitle(title) : undefined), [title])
  return null
}
