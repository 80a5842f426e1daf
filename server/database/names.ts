import type {User} from '../accounts.ts'
import {decode, HTTPError, json, type Reply, type Request} from '../http.ts'
import {splitPath} from './keys.ts'
import {Branch, nodeAt} from './node.ts'
import type {Access} from './socket.ts'
import type {Tree} from './tree.ts'

type Backend = {tree: Tree; access: Access; userOf(token: string): User | null}

/** Tells what the records at a place are called, without their content: "/apps/x/users.json?shallow=true". */
export const namesAt =
  ({tree, access, userOf}: Backend) =>
  ({path, query}: Request): Reply => {
    const keys = splitPath(decode(path.replace(/\.json$/, '')))
    if (!access.mayRead(userOf(query.get('auth') ?? ''), tree.root, keys, null)) {
      throw new HTTPError(401, 'Permission denied')
    }
    const node = nodeAt(tree.root, keys)
    if (!(node instanceof Branch)) return json(node)
    return json(
      Object.fromEntries(Array.from(node.entries(), ([key, child]) => [key, child instanceof Branch || child])),
    )
  }
