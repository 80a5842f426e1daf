import {existsSync, mkdirSync, readFileSync, realpathSync, rmSync, writeFileSync} from 'node:fs'
import {join} from 'node:path'
import {StartError} from './startError.ts'

const contents = ['records.log', 'server.log', 'files']

/** Opens the folder with all data of the server. */
export function openFolder(path: string, {fresh = false} = {}) {
  try {
    mkdirSync(path, {recursive: true})
  } catch {
    throw new StartError(`The data folder ${path} can't be made.`)
  }
  const folder = realpathSync(path)
  const lockFile = join(folder, 'in-use')

  return {
    path: folder,
    /**
     * Locks the folder for the server at this origin, since two servers would overwrite each other's data. The lock
     * file contains the origin.
     *
     * A server that was killed leaves its lock file behind. So the lock of another origin counts only if a server
     * answers there, and says that it uses this folder. A lock with this server's own origin is always an old one,
     * since two servers can't use the same port.
     */
    async claim(origin: string) {
      const holder = existsSync(lockFile) ? readFileSync(lockFile, 'utf8') : ''
      if (holder && holder !== origin && (await folderOf(holder)) === folder) {
        throw new StartError(`The data folder ${path} is in use by the backend at ${holder}. End that one first.`)
      }
      writeFileSync(lockFile, origin)
      if (fresh) for (const name of contents) rmSync(join(folder, name), {recursive: true, force: true})
    },
    release: () => rmSync(lockFile, {force: true}),
  }
}

async function folderOf(origin: string): Promise<string | null> {
  try {
    return await (await fetch(`${origin}/local/folder`)).text()
  } catch {
    return null
  }
}
