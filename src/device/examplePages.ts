import {build} from '#build/build'
import {pageAddress} from './pageAddress'

const {hosted, localURL} = build.backend
const example = /^https?:\/\/(?=([\w-]+\.)*example\.(org|com|net)([/?#:]|$))/i

/** Where to open an address. At example.org nobody has a page: the local backend has one there that says whose it will be. */
export const placeOf = (address: string) => (hosted ? address : address.replace(example, `${pageAddress ?? localURL}/`))
