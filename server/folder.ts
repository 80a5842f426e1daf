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
  const note = join(folder, 'in-use')

  return {
    path: folder,
    /**
     * Prevents two servers from using the same folder, since they would overwrite each other's data. The lock file may
     * be left over from a server that was killed.
     */
    async claim(origin: string) {
      const holder = existsSync(note) ? readFileSync(note, 'utf8') : ''
      if (holder && holder !== origin && (await folderOf(holder)) === folder) {
        throw new StartError(`The data folder ${path} is in use by the backend at ${holder}. End that one first.`)
      }
      writeFileSync(note, origin)
      if (fresh) for (const name of contents) rmSync(join(folder, name), {recursive: true, force: true})
    },
    release: () => rmSync(note, {force: true}),
  }
}

async function folderOf(origin: string): Promise<string | null> {
  try {
    return await (await fetch(`${origin}/local/folder`)).text()
  } catch {
    return null
  }
}
