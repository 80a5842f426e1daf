import type {ListedBlock, StoredBlock} from '#/core/blocks'
import {withOwnIDs} from '#/core/formAnswers'
import {insert} from '#/core/lists'
import {mergeBlocks} from '../mergeBlocks'

export type EditedList = {
  blocks: ListedBlock[]
  /** The stored blocks, as far as this device knows. */
  kept: ListedBlock[]
  /** Saves whose outcome isn't known yet, oldest first. */
  sent: ListedBlock[][]
  /** Key of the one block that is being edited. */
  open: string | null
  /** The number of keys assigned so far. Keys are never reused, or a late change could end up in another block. */
  keysGiven: number
}

/** Edits that the server has refused, and the stored blocks that they are based on. */
export type RefusedEdits = Pick<EditedList, 'blocks' | 'kept'>

export type ListAction =
  /**
   * The blocks that are stored now. Ignored while there are unsaved changes or pending saves. Merges `refused` edits
   * into them.
   */
  | {do: 'load'; blocks: StoredBlock[]; refused?: RefusedEdits}
  | {do: 'replace'; blocks: StoredBlock[]}
  | {do: 'insert'; at: number; blocks: StoredBlock[]}
  | {do: 'change'; key: string; to: (now: ListedBlock) => ListedBlock}
  | {do: 'changeAll'; to: (blocks: ListedBlock[]) => ListedBlock[]}
  /** `as` is the key of the copy. If the copy is a question, `id` is its new id, since answers are stored by id. */
  | {do: 'duplicate'; key: string; as: string; id: string}
  | {do: 'remove' | 'open' | 'close'; key: string}
  | {do: 'arrange'; keys: string[]}
  | {do: 'discard' | 'send'}
  /** The oldest pending save has succeeded or failed. */
  | {do: 'settle'; isStored: boolean}

const none: ListedBlock[] = []
export const emptyList: EditedList = {blocks: none, kept: none, sent: [], open: null, keysGiven: 0}

const saved = ({kept, sent}: EditedList) => sent.at(-1) ?? kept

export const isUnsaved = (list: EditedList) => list.blocks !== saved(list)

/** Blocks that never open: they have nothing to edit, or their fields are always visible. */
const neverOpen = ['horizontal_line', 'blank_space', 'form_question']

/** Reducer for the blocks of a screen while it is being edited. */
export function blockListReducer(list: EditedList, action: ListAction): EditedList {
  const {blocks, open, keysGiven} = list
  const withKeys = (given: StoredBlock[]) => given.map((block, n) => ({...block, key: `id-${keysGiven + n}`}))
  const index = 'key' in action ? blocks.findIndex(({key}) => key === action.key) : -1
  const block = blocks[index]

  switch (action.do) {
    case 'load': {
      if (list.sent.length > 0 || isUnsaved(list)) return list
      const named = withKeys(action.blocks)
      const loaded = {...list, blocks: named, kept: named, open: null, keysGiven: keysGiven + named.length}
      if (!action.refused) return loaded
      const {kept, blocks: written} = action.refused
      return blockListReducer(loaded, {do: 'replace', blocks: mergeBlocks(kept, written, named).blocks})
    }
    case 'replace':
      // A list from the AI or from raw mode may contain a question's id twice.
      return {
        ...list,
        blocks: withKeys(withOwnIDs(action.blocks)),
        open: null,
        keysGiven: keysGiven + action.blocks.length,
      }
    case 'insert': {
      const named = withKeys(action.blocks)
      const [first] = named
      return {
        ...list,
        blocks: blocks.toSpliced(action.at, 0, ...named),
        open: first && !neverOpen.includes(first.type) ? first.key : open,
        keysGiven: keysGiven + named.length,
      }
    }
    case 'change':
      return block ? {...list, blocks: blocks.with(index, action.to(block))} : list
    case 'changeAll': {
      const changed = action.to(blocks)
      // Lists that were identical stay identical, or a finished upload would count as an unsaved change.
      const change = (other: ListedBlock[]) => (other === blocks ? changed : action.to(other))
      const [kept, sent] = [change(list.kept), list.sent.map(change)]
      const isSame = changed === blocks && kept === list.kept && sent.every((each, n) => each === list.sent[n])
      return isSame ? list : {...list, blocks: changed, kept, sent}
    }
    case 'duplicate': {
      if (!block) return list
      const copy = {...block, key: action.as, ...(block.type === 'form_question' && {id: action.id})}
      return {...list, blocks: insert(blocks, index + 1, copy)}
    }
    case 'remove':
      return block ? {...list, blocks: blocks.toSpliced(index, 1), open: open === action.key ? null : open} : list
    case 'open':
      return block && open === null ? {...list, open: action.key} : list
    case 'close':
      return open === action.key ? {...list, open: null} : list
    case 'arrange': {
      // Blocks that were added during the drag keep their positions.
      const byKey = new Map(blocks.map(each => [each.key, each]))
      const arranged = action.keys.flatMap(key => byKey.get(key) ?? []).values()
      const moved = new Set(action.keys)
      return {...list, blocks: blocks.map(each => (moved.has(each.key) ? (arranged.next().value ?? each) : each))}
    }
    case 'discard':
      return {...list, blocks: saved(list), open: null}
    case 'send':
      return {...list, sent: [...list.sent, blocks], open: null}
    case 'settle': {
      const [arrived = list.kept, ...sent] = list.sent
      return {...list, kept: action.isStored ? arrived : list.kept, sent}
    }
  }
}
