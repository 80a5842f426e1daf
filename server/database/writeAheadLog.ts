import {
  appendFileSync,
  closeSync,
  existsSync,
  fstatSync,
  ftruncateSync,
  openSync,
  readSync,
  renameSync,
  rmSync,
  writeSync,
} from 'node:fs'
import {open} from 'node:fs/promises'
import type {Changes} from '../records.ts'
import {StartError} from '../startError.ts'
import {splitPath} from './keys.ts'
import {Branch, type Node, plainOf, sizeOf} from './node.ts'
import {type Tree, type Write, writeOf} from './tree.ts'

const minRewriteSize = 16 * 1024 * 1024
const maxLineLength = 100_000
const pieceSize = 4 * 1024 * 1024

/**
 * A write-ahead log. Fills an empty tree from the file, and appends each later update as one line before it takes
 * effect. If the process died while writing a line, that line was never confirmed and is dropped.
 */
export class WriteAheadLog {
  readonly #path: string
  readonly #tree: Tree
  #file: number
  #size: number
  #rewriteAt: number
  /** Lines written while the file is being compacted. The new file needs them, too. */
  #meanwhile: Buffer[] | null = null

  constructor(path: string, tree: Tree) {
    this.#path = path
    this.#tree = tree
    // Left over from a compaction that was interrupted.
    rmSync(`${path}.new`, {force: true})
    this.#size = existsSync(path) ? replay(path, tree) : 0
    this.#rewriteAt = minRewriteSize
    this.#file = openSync(path, 'a')
    ftruncateSync(this.#file, this.#size)
    tree.keep = writes => this.#keep(writes)
  }

  close(): void {
    this.#meanwhile = null
    // The operating system soon reuses the number of a closed file for another one.
    this.#tree.keep = () => {
      throw new Error(`${this.#path} is closed`)
    }
    closeSync(this.#file)
  }

  #keep(writes: Write[]): void {
    const line = lineOf(Object.fromEntries(writes.map(({keys, node}) => [keys.join('/'), plainOf(node)])))
    try {
      writeAll(this.#file, line)
    } catch (error) {
      ftruncateSync(this.#file, this.#size)
      throw error
    }
    this.#size += line.length
    this.#meanwhile?.push(line)
    if (this.#size > this.#rewriteAt && !this.#meanwhile) void this.#rewrite()
  }

  /** Compacts the log: replaces the history by the current state, while writes continue. */
  async #rewrite(): Promise<void> {
    const meanwhile: Buffer[] = []
    this.#meanwhile = meanwhile
    const next = `${this.#path}.new`
    try {
      const file = await open(next, 'w')
      try {
        for (const changes of piecesOf(this.#tree.root, [])) await file.appendFile(lineOf(changes))
        await file.sync()
      } finally {
        await file.close()
      }
      if (this.#meanwhile !== meanwhile) return
      appendFileSync(next, Buffer.concat(meanwhile))
      this.#replaceBy(next)
    } catch (error) {
      console.error(`${this.#path} could not be shortened:`, error)
      // A partial file would use up the last space of a full disk.
      rmSync(next, {force: true})
    }
    this.#rewriteAt = Math.max(minRewriteSize, 3 * this.#size)
    this.#meanwhile = null
  }

  /** Closes the file first, since some systems don't rename open files. */
  #replaceBy(next: string): void {
    closeSync(this.#file)
    try {
      renameSync(next, this.#path)
    } finally {
      this.#file = openSync(this.#path, 'a')
      this.#size = fstatSync(this.#file).size
    }
  }
}

/** Applies all complete lines of a file and returns their length. */
function replay(path: string, tree: Tree): number {
  let size = 0
  for (const line of linesOf(path)) {
    tree.root = tree.with(readLine(line.toString(), path))
    size += line.length
  }
  return size
}

/** Yields the lines with their line ends. A long history doesn't fit into one buffer. */
function* linesOf(path: string): Generator<Buffer> {
  const file = openSync(path, 'r')
  try {
    let begun: Buffer[] = []
    for (;;) {
      const space = Buffer.allocUnsafe(pieceSize)
      const piece = space.subarray(0, readSync(file, space))
      if (piece.length === 0) return
      let from = 0
      for (let end = piece.indexOf('\n') + 1; end > 0; end = piece.indexOf('\n', from) + 1) {
        yield Buffer.concat([...begun, piece.subarray(from, end)])
        begun = []
        from = end
      }
      begun.push(piece.subarray(from))
    }
  } finally {
    closeSync(file)
  }
}

function readLine(line: string, file: string): Write[] {
  try {
    return Object.entries(JSON.parse(line) as Changes).map(([path, value]) => writeOf(splitPath(path), value))
  } catch {
    throw new StartError(`The data in ${file} is damaged. A line begins with: ${line.slice(0, 60)}`)
  }
}

const lineOf = (changes: Changes): Buffer => Buffer.from(`${JSON.stringify(changes)}\n`)

function writeAll(file: number, bytes: Buffer): void {
  for (let done = 0; done < bytes.length; ) done += writeSync(file, bytes, done)
}

/** Yields a tree as updates of moderate size. */
function* piecesOf(node: Node, keys: string[]): Generator<Changes> {
  if (!(node instanceof Branch)) return
  let changes: Changes = {}
  let size = 0
  for (const [key, child] of node.entries()) {
    if (child instanceof Branch && child.size > maxLineLength) {
      yield* piecesOf(child, [...keys, key])
      continue
    }
    changes[[...keys, key].join('/')] = plainOf(child)
    size += key.length + sizeOf(child)
    if (size > maxLineLength) {
      yield changes
      changes = {}
      size = 0
    }
  }
  yield changes
}
