import {existsSync} from 'node:fs'
import {readFile, stat} from 'node:fs/promises'
import {extname, join, resolve, sep} from 'node:path'
import {promisify} from 'node:util'
import {brotliCompress, constants, gzip} from 'node:zlib'
import {contentTypeOf} from './contentTypes.ts'
import {decode, HTTPError, type Reply, type Request} from './http.ts'
import {StartError} from './startError.ts'

type Encoding = 'br' | 'gzip' | 'identity'

// Level 5 compresses nearly as well as the highest one, 11, in a hundredth of the time.
const brotliOptions = {params: {[constants.BROTLI_PARAM_QUALITY]: 5}}

const encoders: Record<Encoding, (content: Buffer) => Promise<Buffer>> = {
  br: content => promisify(brotliCompress)(content, brotliOptions),
  gzip: promisify<Buffer, Buffer>(gzip),
  identity: async content => content,
}

/** Cache: each file is read and compressed once per process, until a newer build replaces it. */
const cache = new Map<string, {changedAt: number | undefined; content: Promise<Buffer>}>()

/** Serves the built web app. */
export function webApp(folder: string) {
  const root = resolve(folder)
  if (!existsSync(join(root, 'index.html'))) throw new StartError(`There is no built web app in ${folder}.`)

  const contentOf = async (file: string, encoding: Encoding) => {
    const changedAt = (await stat(file).catch(() => null))?.mtimeMs
    const key = `${encoding} ${file}`
    const cached = cache.get(key)
    // Open pages may still request files that a newer build has removed.
    if (cached && (changedAt === undefined || changedAt === cached.changedAt)) return cached.content
    const content = readFile(file).then(encoders[encoding])
    cache.set(key, {changedAt, content})
    // A missing file may be created later.
    content.catch(() => cache.delete(key))
    return content
  }

  return async ({path, headers}: Request): Promise<Reply> => {
    // Every path without a file extension is a page of the app, which has its own routing.
    const name = extname(path) ? decode(path) : '/index.html'
    const file = join(root, name)
    if (!file.startsWith(root + sep)) throw new HTTPError(404, 'Nothing is here.')
    const contentType = contentTypeOf(name)
    const encoding = compressibleTypes.test(contentType) ? encodingFor(headers['accept-encoding']) : 'identity'
    const body = await contentOf(file, encoding).catch(() => {
      throw new HTTPError(404, 'Nothing is here.')
    })
    return {
      headers: {
        'content-type': contentType,
        'cache-control': hashedName.test(name) ? 'public, max-age=31536000, immutable' : 'no-cache',
        'x-content-type-options': 'nosniff',
        vary: 'accept-encoding',
        ...(encoding !== 'identity' && {'content-encoding': encoding}),
      },
      body,
    }
  }
}

const compressibleTypes = /^text\/|json|javascript|svg|ttf|wasm/
/** File names that contain a hash of the content. */
const hashedName = /[.-][0-9a-f]{32}\./

function encodingFor(accepted: string | string[] | undefined): Encoding {
  const names = String(accepted)
  return /\bbr\b/.test(names) ? 'br' : /\bgzip\b/.test(names) ? 'gzip' : 'identity'
}
