import type {ListedBlock, StoredBlock} from '#/core/blocks'
import {withUniqueQuestionIDs} from '#/core/formAnswers'
import {insert} from '#/core/lists'
import {mergeBlocks} from '../mergeBlocks'

export type EditedList = {
  blocks: ListedBlock[]
  /** The blocks in the database, as this device last loaded or saved them. */
  stored: ListedBlock[]
  /** Saves whose outcome isn't known yet, oldest first. */
  pendingSaves: ListedBlock[][]
  /** Key of the one block that is being edited. */
  openKey: string | null
  /** The number of keys assigned so far. Keys are never reused: otherwise, a late change could reach another block. */
  keyCount: number
}

/** Edits that the server has refused, and the stored blocks that they are based on. */
export type RefusedEdits = Pick<EditedList, 'blocks' | 'stored'>

export type ListAction =
  /**
   * Loads the stored blocks, and merges `refused` edits into them. Ignored while there are unsaved changes or pending
   * saves.
   */
  | {type: 'load'; blocks: StoredBlock[]; refused?: RefusedEdits}
  | {type: 'replace'; blocks: StoredBlock[]}
  | {type: 'insert'; index: number; blocks: StoredBlock[]}
  | {type: 'change'; key: string; change: (previous: ListedBlock) => ListedBlock}
  /** Also changes the stored blocks and the pending saves. Used to add the URLs of finished uploads. */
  | {type: 'changeAll'; change: (blocks: ListedBlock[]) => ListedBlock[]}
  /** `copyID` is the new id of a question, since answers are stored by id. Other blocks have no id. */
  | {type: 'duplicate'; key: string; copyKey: string; copyID: string}
  | {type: 'remove' | 'open' | 'close'; key: string}
  | {type: 'reorder'; keys: string[]}
  | {type: 'discard' | 'startSave'}
  /** The oldest pending save has succeeded or failed. */
  | {type: 'finishSave'; isStored: boolean}

const noBlocks: ListedBlock[] = []
export const emptyList: EditedList = {blocks: noBlocks, stored: noBlocks, pendingSaves: [], openKey: null, keyCount: 0}

const lastSaved = ({stored, pendingSaves}: EditedList) => pendingSaves.at(-1) ?? stored

export const hasUnsavedChanges = (list: EditedList) => list.blocks !== lastSaved(list)

/** Blocks that never open: they have nothing to edit, or their fields are always visible. */
const typesThatNeverOpen = ['horizontal_line', 'blank_space', 'form_question']

/**
 * Reducer for the blocks of a screen while it is being edited. Every block has a `key`, by which actions refer to it.
 */
export function blockListReducer(list: EditedList, action: ListAction): EditedList {
  const {blocks, openKey, keyCount} = list
  const withKeys = (newBlocks: StoredBlock[]) => newBlocks.map((block, n) => ({...block, key: `id-${keyCount + n}`}))
  const index = 'key' in action ? blocks.findIndex(({key}) => key === action.key) : -1
  const block = blocks[index]

  switch (action.type) {
    case 'load': {
      if (list.pendingSaves.length > 0 || hasUnsavedChanges(list)) return list
      const keyedBlocks = withKeys(action.blocks)
      const loaded: EditedList = {
        ...list,
        blocks: keyedBlocks,
        stored: keyedBlocks,
        openKey: null,
        keyCount: keyCount + keyedBlocks.length,
      }
      if (!action.refused) return loaded
      const {stored, blocks: editedBlocks} = action.refused
      return blockListReducer(loaded, {type: 'replace', blocks: mergeBlocks(stored, editedBlocks, keyedBlocks).blocks})
    }
    case 'replace':
      // The list may contain a question's id twice if it comes from the AI, or if staff have edited it as JSON.
      return {
        ...list,
        blocks: withKeys(withUniqueQuestionIDs(action.blocks)),
        openKey: null,
        keyCount: keyCount + action.blocks.length,
      }
    case 'insert': {
      const keyedBlocks = withKeys(action.blocks)
      const [firstBlock] = keyedBlocks
      return {
        ...list,
        blocks: blocks.toSpliced(action.index, 0, ...keyedBlocks),
        openKey: firstBlock && !typesThatNeverOpen.includes(firstBlock.type) ? firstBlock.key : openKey,
        keyCount: keyCount + keyedBlocks.length,
      }
    }
    case 'change':
      return block ? {...list, blocks: blocks.with(index, action.change(block))} : list
    case 'changeAll': {
      const newBlocks = action.change(blocks)
      // `hasUnsavedChanges` compares arrays by identity. If `blocks` is the same array as `stored` or a pending save,
      // both must be replaced by the same new array. Otherwise, a finished upload would count as an unsaved change.
      const change = (other: ListedBlock[]) => (other === blocks ? newBlocks : action.change(other))
      const [stored, pendingSaves] = [change(list.stored), list.pendingSaves.map(change)]
      const isSame =
        newBlocks === blocks && stored === list.stored && pendingSaves.every((each, n) => each === list.pendingSaves[n])
      return isSame ? list : {...list, blocks: newBlocks, stored, pendingSaves}
    }
    case 'duplicate': {
      if (!block) return list
      const copy = {...block, key: action.copyKey, ...(block.type === 'form_question' && {id: action.copyID})}
      return {...list, blocks: insert(blocks, index + 1, copy)}
    }
    case 'remove':
      return block
        ? {...list, blocks: blocks.toSpliced(index, 1), openKey: openKey === action.key ? null : openKey}
        : list
    case 'open':
      return block && openKey === null ? {...list, openKey: action.key} : list
    case 'close':
      return openKey === action.key ? {...list, openKey: null} : list
    case 'reorder': {
      // Blocks that were added during the drag keep their positions.
      const byKey = new Map(blocks.map(each => [each.key, each]))
      const movedBlocks = action.keys.flatMap(key => byKey.get(key) ?? []).values()
      const movedKeys = new Set(action.keys)
      return {
        ...list,
        blocks: blocks.map(each => (movedKeys.has(each.key) ? (movedBlocks.next().value ?? each) : each)),
      }
    }
    case 'discard':
      return {...list, blocks: lastSaved(list), openKey: null}
    case 'startSave':
      return {...list, pendingSaves: [...list.pendingSaves, blocks], openKey: null}
    case 'finishSave': {
      const [saved = list.stored, ...pendingSaves] = list.pendingSaves
      return {...list, stored: action.isStored ? saved : list.stored, pendingSaves}
    }
  }
}
