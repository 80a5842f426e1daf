import {readFile} from 'node:fs/promises'
import {HTTPError, type Reply, type Request} from '../http.ts'
import {wrenfieldPicturesPath} from './urls.ts'

const folder = new URL('./pictures/', import.meta.url)

/** The school service's image storage. Everybody who has the URL of an image can open it. */
export async function serveWrenfieldPicture({path}: Request): Promise<Reply> {
  const name = path.slice(wrenfieldPicturesPath.length)
  const body = /^\w+\/[\w-]+\.png$/.test(name) && (await readFile(new URL(name, folder)).catch(() => null))
  if (!body) throw new HTTPError(404, 'Nothing is here.')
  return {headers: {'content-type': 'image/png', 'cache-control': 'public, max-age=86400'}, body}
}
