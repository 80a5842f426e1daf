import {build} from '#build/build'
import {pageOrigin} from './pageURL'

const {hosted, localURL} = build.backend
const example = /^https?:\/\/(?=([\w-]+\.)*example\.(org|com|net)([/?#:]|$))/i

/**
 * The URL to open. With the local backend, links to example.org and its siblings lead to a placeholder page of that
 * backend, since the real site has no such pages.
 */
export const resolveExampleURL = (url: string) => (hosted ? url : url.replace(example, `${pageOrigin ?? localURL}/`))
