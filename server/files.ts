import {createHash, randomUUID} from 'node:crypto'
import {createReadStream, mkdirSync} from 'node:fs'
import {rm, writeFile} from 'node:fs/promises'
import {join} from 'node:path'
import type {Accounts} from './accounts.ts'
import type {Tree} from './database/tree.ts'
import {type CanDesign, isContentAllowed, mayStore} from './fileRules.ts'
import {decode, HTTPError, json, parseJSONObject, type Reply, type Request, readJSON} from './http.ts'
import {type Json, RefusedError} from './records.ts'

/** The record of a stored file. The content is a file on disk. */
type StoredFile = {
  /** The path that the client has chosen. */
  name: string
  /** The generated name of the file on disk. The client's path isn't used there: it could lead out of the folder. */
  bytes: string
  size: number
  contentType: string
  timeCreated: string
  md5Hash: string
  downloadTokens: string
  /** The uploader's own fields, as JSON: their names may contain characters that database keys can't. */
  metadata: string
}

/** The metadata that the uploader sends with a file. */
type Details = {contentType?: unknown; metadata?: unknown}
/** An upload in several parts. `size` is what has arrived so far. */
type Upload = {path: string; details: Details; parts: Buffer[]; size: number; timeout?: NodeJS.Timeout}

const maxFileSize = 256 * 1024 * 1024
/** Total size of all unfinished uploads. */
const maxPending = 8 * maxFileSize
const maxUploads = 100
/** Timeout of an upload that makes no progress. */
const maxIdle = 60 * 60 * 1000

/** Stands in for Firebase Storage, and speaks the protocol of its client. */
export class Files {
  readonly #folder: string
  readonly #records: Tree
  readonly #accounts: Accounts
  readonly #canDesign: CanDesign
  /** Unfinished uploads that arrive in several parts. */
  readonly #uploads = new Map<string, Upload>()

  constructor(folder: string, records: Tree, accounts: Accounts, canDesign: CanDesign) {
    this.#folder = folder
    this.#records = records
    this.#accounts = accounts
    this.#canDesign = canDesign
    mkdirSync(folder, {recursive: true})
  }

  /** Replaces the file of that name atomically, so that nobody downloads a partial one. */
  async store(path: string, content: Buffer, {contentType, metadata}: Details): Promise<StoredFile> {
    const file: StoredFile = {
      name: path,
      bytes: randomUUID(),
      size: content.length,
      contentType: isContentType(contentType) ? contentType : 'application/octet-stream',
      timeCreated: new Date().toISOString(),
      md5Hash: createHash('md5').update(content).digest('base64'),
      downloadTokens: randomUUID(),
      metadata: JSON.stringify(metadata ?? {}),
    }
    let previous: StoredFile | null
    try {
      await writeFile(join(this.#folder, file.bytes), content)
      previous = this.#find(path)
      this.#records.update({[recordPath(path)]: file})
    } catch (error) {
      // A partial file would use up the last space of a full disk.
      await this.#removeContent(file)
      throw error
    }
    if (previous) await this.#removeContent(previous)
    return file
  }

  /** Handles requests to /v0/b/{bucket}/o and below. */
  async answer(request: Request): Promise<Reply> {
    const [, bucket = '', encodedPath] = /^\/v0\/b\/([^/]+)\/o(?:\/(.+))?$/.exec(request.path) ?? []
    try {
      if (!bucket) throw new HTTPError(404, 'Nothing is here.')
      if (encodedPath === undefined) {
        return request.method === 'GET' ? this.#list(request, bucket) : await this.#upload(request, bucket)
      }
      const path = plainPath(decode(encodedPath))
      if (request.method === 'DELETE') return await this.#delete(request, path)
      const file = this.#get(path)
      return request.query.get('alt') === 'media' ? this.#download(request, file) : json(describe(file, bucket))
    } catch (error) {
      // Thrown if the app's ID in the path isn't a valid database key.
      if (error instanceof RefusedError) return json({error: {code: 400, message: error.message}}, 400)
      if (!(error instanceof HTTPError)) throw error
      return json({error: {code: error.status, message: error.message}}, error.status)
    }
  }

  /** Lists the files directly below apps/{appID}. They are pictures of the app's design, which everybody may see. */
  #list({query}: Request, bucket: string): Reply {
    const folder = plainPath(query.get('prefix') ?? '')
    if (!/^apps\/[^/]+$/.test(folder) || query.get('delimiter') !== '/') {
      throw new HTTPError(403, 'Nobody may list these files.')
    }
    const names = Object.values(this.#records.get('files') ?? {}).map(({name}: StoredFile) => name)
    const items = names.filter(name => name.slice(0, name.lastIndexOf('/')) === folder)
    return json({prefixes: [], items: items.map(name => ({name, bucket}))})
  }

  async #upload(request: Request, bucket: string): Promise<Reply> {
    const {'x-goog-upload-protocol': protocol} = request.headers
    const id = request.query.get('upload_id')
    if (id) return this.#continue(request, bucket, id)
    const path = plainPath(request.query.get('name') ?? '')
    this.#checkPermission(request, path)
    if (protocol === 'resumable') return this.#begin(request, path)
    const {'content-type': contentType = ''} = request.headers
    const body = await request.body(maxFileSize)
    const isRawContent = request.query.get('uploadType') === 'media'
    const {details, content} = isRawContent ? {details: {contentType}, content: body} : splitParts(body, contentType)
    checkContent(path, details, content.length)
    return json(describe(await this.store(path, content, details), bucket))
  }

  async #begin(request: Request, path: string): Promise<Reply> {
    const id = randomUUID()
    const upload: Upload = {path, details: await readJSON(request), parts: [], size: 0}
    this.#uploads.set(id, upload)
    this.#restartTimeout(id, upload)
    this.#removeOldUploads()
    const url = `${request.origin}${request.path}?upload_id=${id}`
    return {headers: {'x-goog-upload-status': 'active', 'x-goog-upload-url': url}}
  }

  /** Removes the upload if nothing more arrives for a while: clients don't report uploads that they give up. */
  #restartTimeout(id: string, upload: Upload): void {
    clearTimeout(upload.timeout)
    upload.timeout = setTimeout(() => this.#uploads.delete(id), maxIdle).unref()
  }

  /** Removes the oldest unfinished uploads if newer ones need the space. */
  #removeOldUploads(): void {
    let pendingSize = 0
    for (const {size} of this.#uploads.values()) pendingSize += size
    for (const [id, {size}] of this.#uploads) {
      if (this.#uploads.size <= maxUploads && pendingSize <= maxPending) return
      this.#uploads.delete(id)
      pendingSize -= size
    }
  }

  async #continue(request: Request, bucket: string, id: string): Promise<Reply> {
    const upload = this.#uploads.get(id)
    if (!upload) throw new HTTPError(404, 'This upload is not known any more.')
    // The uploader may have lost the privilege or the account since the start.
    this.#checkPermission(request, upload.path)
    this.#restartTimeout(id, upload)
    const commands = String(request.headers['x-goog-upload-command']).split(', ')
    if (commands.includes('upload')) {
      const part = await request.body(maxFileSize)
      if (Number(request.headers['x-goog-upload-offset']) !== upload.size)
        throw new HTTPError(400, 'A part is missing.')
      if (upload.size + part.length > maxFileSize) throw new HTTPError(413, 'This file is too large.')
      upload.parts.push(part)
      upload.size += part.length
      this.#removeOldUploads()
    }
    if (!commands.includes('finalize')) {
      return {headers: {'x-goog-upload-status': 'active', 'x-goog-upload-size-received': upload.size}}
    }
    this.#uploads.delete(id)
    checkContent(upload.path, upload.details, upload.size)
    const file = await this.store(upload.path, Buffer.concat(upload.parts), upload.details)
    const reply = json(describe(file, bucket))
    return {...reply, headers: {...reply.headers, 'x-goog-upload-status': 'final'}}
  }

  async #delete(request: Request, path: string): Promise<Reply> {
    this.#checkPermission(request, path)
    const file = this.#get(path)
    this.#records.update({[recordPath(path)]: null})
    await this.#removeContent(file)
    return {status: 204}
  }

  #download({headers, query}: Request, {bytes, size, contentType, downloadTokens, name}: StoredFile): Reply {
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? []
    const start = Number(from ?? 0)
    const end = Math.min(to ? Number(to) : size, size - 1)
    if (from && start > end) return {status: 416, headers: {'content-range': `bytes */${size}`}}
    // A new upload gets a new token. So the content behind a URL with the current token never changes, and can be
    // cached.
    const isPermanent = query.get('token') === downloadTokens
    return {
      status: from ? 206 : 200,
      headers: {
        'content-type': contentType,
        'content-length': end - start + 1,
        'content-disposition': `inline; filename*=utf-8''${encodeURIComponent(name.split('/').at(-1) ?? '')}`,
        'accept-ranges': 'bytes',
        'cache-control': isPermanent ? 'private, max-age=31536000, immutable' : 'no-cache',
        'x-content-type-options': 'nosniff',
        ...(from && {'content-range': `bytes ${start}-${end}/${size}`}),
        // Prevents uploaded HTML or SVG from running scripts as a part of the app.
        ...(!harmlessTypes.test(contentType) && {
          'content-security-policy': "sandbox; default-src 'none'; style-src 'unsafe-inline'",
        }),
      },
      body: size === 0 ? '' : createReadStream(join(this.#folder, bytes), {start, end}),
    }
  }

  #checkPermission({headers}: Request, path: string): void {
    const user = this.#accounts.userOf(headers.authorization?.replace(/^(Firebase|Bearer) /, '') ?? '')
    if (!mayStore(user?.uid ?? null, path, this.#canDesign))
      throw new HTTPError(403, 'This person may not store or remove this file.')
  }

  #find(path: string): StoredFile | null {
    return this.#records.get(recordPath(path)) as StoredFile | null
  }

  #get(path: string): StoredFile {
    const file = this.#find(path)
    if (!file) throw new HTTPError(404, 'There is no such file.')
    return file
  }

  #removeContent({bytes}: StoredFile): Promise<void> {
    return rm(join(this.#folder, bytes), {force: true})
  }
}

/** Whether a content type may be stored. It must be valid in a header, since downloads send it in `content-type`. */
const isContentType = (type: unknown): type is string => typeof type === 'string' && /^[\w.+-]+\/[ -~]+$/.test(type)
/**
 * Content types in which browsers run no scripts. Several types, separated by commas, don't match: browsers use the
 * last one, which may be HTML.
 */
const harmlessTypes = /^(image\/(png|jpeg|gif|webp|avif|heic|bmp)|video\/|audio\/|application\/pdf$|text\/plain)[^,]*$/

function checkContent(path: string, {contentType}: Details, size: number): void {
  if (!isContentAllowed(path, String(contentType), size))
    throw new HTTPError(403, 'This file may not stand under this name.')
}

const recordPath = (path: string) => `files/${createHash('sha256').update(path).digest('hex')}`

/** Normalises a path: "apps//a/b" names the same file as "apps/a/b". */
const plainPath = (path: string) => path.split('/').filter(Boolean).join('/')

function describe({bytes: _, size, metadata, ...file}: StoredFile, bucket: string): Json {
  return {...file, bucket, size: String(size), updated: file.timeCreated, metadata: JSON.parse(metadata)}
}

/** Splits a multipart upload, which contains the details as JSON and then the content, each between two boundaries. */
function splitParts(body: Buffer, contentType: string): {details: Details; content: Buffer} {
  const boundary = Buffer.from(`--${/boundary=([^;]+)/.exec(contentType)?.[1]}`)
  const second = body.indexOf(boundary, boundary.length)
  const last = body.lastIndexOf(boundary)
  const detailsFrom = body.indexOf('\r\n\r\n') + 4
  const contentFrom = body.indexOf('\r\n\r\n', second) + 4
  if (second < 0 || last <= second || detailsFrom < 4 || contentFrom < 4)
    throw new HTTPError(400, 'This isn’t a valid upload.')
  return {
    details: parseJSONObject(body.toString('utf8', detailsFrom, second)),
    content: body.subarray(contentFrom, last - 2),
  }
}
