import {useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {save} from '#/ui/save'
import {listenToUploads} from '#/ui/uploads'
import {replaceLocalFiles, saveBlocksWithPendingUploads, withUploadedURLs} from '../files'
import {mergeBlocks} from '../mergeBlocks'
import {blockListReducer, emptyList, type ListAction, type RefusedEdits} from './blockListReducer'

type Options = {
  navName: string
  /** The blocks as loaded by the screen. The editor takes them over when it opens. */
  stored: StoredBlock[]
  isOpen: boolean
  /** Updates the blocks of the screen behind the editor. */
  updateScreen: (content: {blocks: StoredBlock[]}) => void
  reopen: () => void
}

/** Edits that couldn't be saved, by screen. They are restored when the screen's editor opens again. */
const refusedEdits = new Map<string, RefusedEdits>()

const addUploadedURLs: ListAction = {type: 'changeAll', change: withUploadedURLs}

/** The blocks of a screen while they are being edited and saved. */
export function useEditedBlocks({navName, stored, isOpen, updateScreen, reopen}: Options) {
  const [list, setList] = useState(emptyList)
  const listRef = useRef(list)
  const dispatch = useCallback((action: ListAction) => {
    // Adds the URLs of finished uploads after every action. "Undo" in the AI panel can restore a list without them.
    listRef.current = [action, addUploadedURLs].reduce(blockListReducer, listRef.current)
    setList(listRef.current)
  }, [])
  useEffect(() => listenToUploads(() => dispatch(addUploadedURLs)), [dispatch])

  const screenKey = `${School.getDatabaseAppID()}/${navName}`
  /** The block to open next time the editor opens. */
  const blockToOpen = useRef<StoredBlock>(undefined)
  const load = useEffectEvent(() => {
    dispatch({type: 'load', blocks: stored, refused: refusedEdits.get(screenKey)})
    // The list has copies of the stored blocks, in the same order.
    const block = listRef.current.blocks.find(
      (_, index) => blockToOpen.current && stored[index] === blockToOpen.current,
    )
    if (block) dispatch({type: 'open', key: block.key})
    blockToOpen.current = undefined
  })
  useLayoutEffect(() => {
    if (isOpen) load()
  }, [isOpen])

  const lastSave = useRef<Promise<unknown>>(undefined)
  const store = async () => {
    const {blocks} = listRef.current
    dispatch({type: 'startSave'})
    updateScreen({blocks})
    let merged: ReturnType<typeof mergeBlocks> = {blocks, conflicts: []}
    const changeBlocks = Database.blocksUpdater()
    const previousSave = lastSave.current
    const write = async () => {
      // The outcome of the previous save must be known first, since these edits are based on it.
      await previousSave
      const base = replaceLocalFiles(listRef.current.stored)
      const mine = replaceLocalFiles(blocks)
      await changeBlocks(navName, theirs => {
        merged = mergeBlocks(base, mine, theirs)
        return Util.cleanPortalContent({content: merged.blocks}).content
      })
      return {navName}
    }
    const errorMessage = "We couldn't save your changes. They are still there when you edit this screen."
    const isStored = Boolean(await save(saveBlocksWithPendingUploads(blocks, write), {errorMessage}))
    dispatch({type: 'finishSave', isStored})
    const {stored, pendingSaves} = listRef.current
    if (pendingSaves.length === 0) updateScreen({blocks: isStored ? merged.blocks : stored})
    if (isStored) refusedEdits.delete(screenKey)
    else {
      refusedEdits.set(screenKey, listRef.current)
      reopen()
    }
    return isStored && merged
  }

  return {
    list,
    /** The current list, for callbacks that run later. */
    listRef,
    dispatch,
    discard: () => {
      refusedEdits.delete(screenKey)
      dispatch({type: 'discard'})
    },
    /** Resolves to the merged blocks with their conflicts, or to false if saving failed. */
    save: () => {
      const saving = store()
      lastSave.current = saving
      return saving
    },
    openAt: (block?: StoredBlock) => {
      blockToOpen.current = block
      reopen()
    },
  }
}
