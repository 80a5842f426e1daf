import type {ListedBlock, StoredBlock} from '#/core/blocks'
import {withOwnIDs} from '#/core/formAnswers'
import {insert} from '#/core/lists'

export type EditedList = {
  blocks: ListedBlock[]
  /** What "Discard" brings back. */
  kept: ListedBlock[]
  /** Key of the one block that is being edited. */
  open: string | null
  /** Counts the keys given so far. None is used twice, so that a late upload can't end in another block. */
  keysGiven: number
}

export type ListAction =
  | {do: 'load' | 'replace'; blocks: StoredBlock[]}
  | {do: 'insert'; at: number; blocks: StoredBlock[]}
  | {do: 'change'; key: string; to: (now: ListedBlock) => ListedBlock}
  | {do: 'changeAll'; to: (blocks: ListedBlock[]) => ListedBlock[]}
  /** `id` is the new id if the copy is a question, since answers are filed under it. */
  | {do: 'duplicate'; key: string; as: string; id: string}
  | {do: 'remove' | 'open' | 'close'; key: string}
  | {do: 'arrange'; keys: string[]}
  | {do: 'keep'; blocks: ListedBlock[]}
  | {do: 'discard'}

export const emptyList: EditedList = {blocks: [], kept: [], open: null, keysGiven: 0}

/** Blocks that never open: they have nothing to edit, or their fields are always there. */
const neverOpen = ['horizontal_line', 'blank_space', 'form_question']

/** All that can happen to the blocks of a screen while it is open. */
export function editList(list: EditedList, action: ListAction): EditedList {
  const {blocks, open, keysGiven} = list
  const name = (given: StoredBlock[]) => given.map((block, n) => ({...block, key: `id-${keysGiven + n}`}))
  const place = 'key' in action ? blocks.findIndex(({key}) => key === action.key) : -1
  const block = blocks[place]

  switch (action.do) {
    case 'load': {
      const named = name(action.blocks)
      return {blocks: named, kept: named, open: null, keysGiven: keysGiven + named.length}
    }
    case 'replace':
      // A list written as text or by the AI may repeat the ids of questions.
      return {...list, blocks: name(withOwnIDs(action.blocks)), open: null, keysGiven: keysGiven + action.blocks.length}
    case 'insert': {
      const named = name(action.blocks)
      const [first] = named
      return {
        ...list,
        blocks: blocks.toSpliced(action.at, 0, ...named),
        open: first && !neverOpen.includes(first.type) ? first.key : open,
        keysGiven: keysGiven + named.length,
      }
    }
    case 'change':
      return block ? {...list, blocks: blocks.with(place, action.to(block))} : list
    case 'changeAll': {
      const changed = action.to(blocks)
      // Both stay the same list if they were: an upload that arrives is no unsaved change.
      const kept = list.kept === blocks ? changed : action.to(list.kept)
      return changed === blocks && kept === list.kept ? list : {...list, blocks: changed, kept}
    }
    case 'duplicate': {
      if (!block) return list
      const copy = {...block, key: action.as, ...(block.type === 'form_question' && {id: action.id})}
      return {...list, blocks: insert(blocks, place + 1, copy)}
    }
    case 'remove':
      return block ? {...list, blocks: blocks.toSpliced(place, 1), open: open === action.key ? null : open} : list
    case 'open':
      return block && open === null ? {...list, open: action.key} : list
    case 'close':
      return open === action.key ? {...list, open: null} : list
    case 'arrange': {
      // Blocks that came while the order was being made stay where they are.
      const byKey = new Map(blocks.map(each => [each.key, each]))
      const arranged = action.keys.flatMap(key => byKey.get(key) ?? []).values()
      const moved = new Set(action.keys)
      return {...list, blocks: blocks.map(each => (moved.has(each.key) ? (arranged.next().value ?? each) : each))}
    }
    case 'keep':
      return {...list, kept: action.blocks}
    case 'discard':
      return {...list, blocks: list.kept, open: null}
  }
}
