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

const minCompactionSize = 16 * 1024 * 1024
const maxLineLength = 100_000
const chunkSize = 4 * 1024 * 1024

/**
 * A write-ahead log: the file that makes a tree permanent. At the start, it fills the empty tree. After that, it
 * appends each update as one line, before the update takes effect. If the process dies while it writes a line, the
 * client has got no confirmation yet, and the next start drops the incomplete line.
 */
export class WriteAheadLog {
  readonly #path: string
  readonly #tree: Tree
  #file: number
  #size: number
  #compactAt: number
  /** Lines written while the file is being compacted. The new file needs them, too. */
  #linesDuringCompaction: Buffer[] | null = null

  constructor(path: string, tree: Tree) {
    this.#path = path
    this.#tree = tree
    // Left over from a compaction that was interrupted.
    rmSync(`${path}.new`, {force: true})
    this.#size = existsSync(path) ? replay(path, tree) : 0
    this.#compactAt = minCompactionSize
    this.#file = openSync(path, 'a')
    ftruncateSync(this.#file, this.#size)
    // The tree calls this at the end of each transaction. If it throws, the transaction is undone.
    tree.keep = writes => this.#append(writes)
  }

  close(): void {
    this.#linesDuringCompaction = null
    // Later writes must fail: the operating system soon reuses the file descriptor for another file.
    this.#tree.keep = () => {
      throw new Error(`${this.#path} is closed`)
    }
    closeSync(this.#file)
  }

  #append(writes: Write[]): void {
    const line = lineOf(Object.fromEntries(writes.map(({keys, node}) => [keys.join('/'), plainOf(node)])))
    try {
      writeAll(this.#file, line)
    } catch (error) {
      ftruncateSync(this.#file, this.#size)
      throw error
    }
    this.#size += line.length
    this.#linesDuringCompaction?.push(line)
    if (this.#size > this.#compactAt && !this.#linesDuringCompaction) void this.#compact()
  }

  /** Compacts the log: replaces the history by the current state, while writes continue. */
  async #compact(): Promise<void> {
    const newLines: Buffer[] = []
    this.#linesDuringCompaction = newLines
    const newPath = `${this.#path}.new`
    try {
      const file = await open(newPath, 'w')
      try {
        for (const changes of updatesOf(this.#tree.root, [])) await file.appendFile(lineOf(changes))
        await file.sync()
      } finally {
        await file.close()
      }
      // If the log has been closed meanwhile, the next start removes the new file.
      if (this.#linesDuringCompaction !== newLines) return
      appendFileSync(newPath, Buffer.concat(newLines))
      this.#replaceBy(newPath)
    } catch (error) {
      console.error(`${this.#path} could not be shortened:`, error)
      // A partial file would use up the last space of a full disk.
      rmSync(newPath, {force: true})
    }
    this.#compactAt = Math.max(minCompactionSize, 3 * this.#size)
    this.#linesDuringCompaction = null
  }

  /** Closes the file first, since some systems don't rename open files. */
  #replaceBy(newPath: string): void {
    closeSync(this.#file)
    try {
      renameSync(newPath, this.#path)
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

/**
 * Yields all complete lines, with their line ends. Reads in chunks, since a long history doesn't fit into one buffer.
 */
function* linesOf(path: string): Generator<Buffer> {
  const file = openSync(path, 'r')
  try {
    let incompleteLine: Buffer[] = []
    for (;;) {
      const buffer = Buffer.allocUnsafe(chunkSize)
      const chunk = buffer.subarray(0, readSync(file, buffer))
      if (chunk.length === 0) return
      let from = 0
      for (let end = chunk.indexOf('\n') + 1; end > 0; end = chunk.indexOf('\n', from) + 1) {
        yield Buffer.concat([...incompleteLine, chunk.subarray(from, end)])
        incompleteLine = []
        from = end
      }
      incompleteLine.push(chunk.subarray(from))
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
  for (let written = 0; written < bytes.length; ) written += writeSync(file, bytes, written)
}

/** Yields updates that together create the tree. Their size is limited, so that no line of the log gets too long. */
function* updatesOf(node: Node, keys: string[]): Generator<Changes> {
  if (!(node instanceof Branch)) return
  let changes: Changes = {}
  let size = 0
  for (const [key, child] of node.entries()) {
    if (child instanceof Branch && child.size > maxLineLength) {
      yield* updatesOf(child, [...keys, key])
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
