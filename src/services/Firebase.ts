import {baseAPIRoute} from '#/data/backend'
import * as files from '#/data/files'
import * as paths from '#/data/paths'
import * as signIn from '#/data/signIn'

/** Sign-in, paths and files of the hosted backend. */
export const Firebase = {...signIn, ...paths, ...files, baseAPIRoute}
