import {baseAPIRoute} from '#/data/backend'
import * as files from '#/data/files'
import * as paths from '#/data/paths'
import * as signIn from '#/data/signIn'

/** Sign-in, database paths and the file store of the backend. */
export const Firebase = {...signIn, ...paths, ...files, baseAPIRoute}
