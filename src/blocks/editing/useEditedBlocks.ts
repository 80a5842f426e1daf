import {useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {save} from '#/ui/save'
import {listenToUploads} from '#/ui/uploads'
import {saveBlocks, withoutFiles, withUploadedURLs} from '../files'
import {mergeBlocks} from '../mergeBlocks'
import {blockListReducer, emptyList, type ListAction, type RefusedEdits} from './blockListReducer'

type Options = {
  navName: string
  /** The blocks as loaded by the screen. The editor takes them over when it opens. */
  stored: StoredBlock[]
  isOpen: boolean
  /** Updates the blocks of the screen behind the editor. */
  show: (content: {blocks: StoredBlock[]}) => void
  openAgain: () => void
}

/** Edits that the server has refused, by screen. They are restored when the screen's editor opens again. */
const refused = new Map<string, RefusedEdits>()

const addUploadedURLs: ListAction = {do: 'changeAll', to: withUploadedURLs}

/** The blocks of a screen while they are being edited and saved. */
export function useEditedBlocks({navName, stored, isOpen, show, openAgain}: Options) {
  const [list, setList] = useState(emptyList)
  const newest = useRef(list)
  const dispatch = useCallback((action: ListAction) => {
    // Also inserts the URLs of finished uploads: a list that is restored by undoing may lack them.
    newest.current = [action, addUploadedURLs].reduce(blockListReducer, newest.current)
    setList(newest.current)
  }, [])
  useEffect(() => listenToUploads(() => dispatch(addUploadedURLs)), [dispatch])

  const screenKey = `${School.getDatabaseAppID()}/${navName}`
  /** The block to open next time the editor opens. */
  const blockToOpen = useRef<StoredBlock>(undefined)
  const load = useEffectEvent(() => {
    dispatch({do: 'load', blocks: stored, refused: refused.get(screenKey)})
    const block = newest.current.blocks.find((_, at) => blockToOpen.current && stored[at] === blockToOpen.current)
    if (block) dispatch({do: 'open', key: block.key})
    blockToOpen.current = undefined
  })
  useLayoutEffect(() => {
    if (isOpen) load()
  }, [isOpen])

  const lastSave = useRef<Promise<unknown>>(undefined)
  const store = async () => {
    const {blocks} = newest.current
    dispatch({do: 'send'})
    show({blocks})
    let merged: ReturnType<typeof mergeBlocks> = {blocks, conflicts: []}
    const changeBlocks = Database.laterBlocksChange()
    const earlier = lastSave.current
    const write = async () => {
      // These edits are based on the previous save, so its outcome must be known first.
      await earlier
      const known = withoutFiles(newest.current.kept)
      const mine = withoutFiles(blocks)
      await changeBlocks(navName, theirs => {
        merged = mergeBlocks(known, mine, theirs)
        return Util.cleanPortalContent({content: merged.blocks}).content
      })
      return {navName}
    }
    const sentence = "We couldn't save your changes. They are still there when you edit this screen."
    const isStored = Boolean(await save(saveBlocks(blocks, write), {sentence}))
    dispatch({do: 'settle', isStored})
    const {kept, sent} = newest.current
    if (sent.length === 0) show({blocks: isStored ? merged.blocks : kept})
    if (isStored) refused.delete(screenKey)
    else {
      refused.set(screenKey, newest.current)
      openAgain()
    }
    return isStored && merged
  }

  return {
    list,
    newest,
    dispatch,
    discard: () => {
      refused.delete(screenKey)
      dispatch({do: 'discard'})
    },
    /** Resolves to the merged blocks with their conflicts, or to false if saving failed. */
    save: () => {
      const saving = store()
      lastSave.current = saving
      return saving
    },
    openAt: (block?: StoredBlock) => {
      blockToOpen.current = block
      openAgain()
    },
  }
}
