import {useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {save} from '#/ui/save'
import {listenToUploads} from '#/ui/uploads'
import {saveBlocks, withArrivedFiles, withoutFiles} from '../files'
import {joinBlocks} from '../joinBlocks'
import {editList, emptyList, type ListAction, type Refused} from './editList'

type Options = {
  navName: string
  /** The blocks as the screen has read them. They are taken over when the editor opens. */
  stored: StoredBlock[]
  isOpen: boolean
  /** Shows blocks on the screen itself. */
  show: (content: {blocks: StoredBlock[]}) => void
  openAgain: () => void
}

/** By screen. They are there again when its editor opens next. */
const refused = new Map<string, Refused>()

const arrive: ListAction = {do: 'changeAll', to: withArrivedFiles}

/** The blocks of a screen while they are edited, and on their way to the server. */
export function useEditedBlocks({navName, stored, isOpen, show, openAgain}: Options) {
  const [list, setList] = useState(emptyList)
  const newest = useRef(list)
  const dispatch = useCallback((action: ListAction) => {
    // A list that an undo brings back may lack the address of a file that has arrived since.
    newest.current = [action, arrive].reduce(editList, newest.current)
    setList(newest.current)
  }, [])
  useEffect(() => listenToUploads(() => dispatch(arrive)), [dispatch])

  const place = `${School.getDatabaseAppID()}/${navName}`
  /** The block to show when the editor opens. */
  const sought = useRef<StoredBlock>(undefined)
  const load = useEffectEvent(() => {
    dispatch({do: 'load', blocks: stored, refused: refused.get(place)})
    const block = newest.current.blocks.find((_, at) => sought.current && stored[at] === sought.current)
    if (block) dispatch({do: 'open', key: block.key})
    sought.current = undefined
  })
  useLayoutEffect(() => {
    if (isOpen) load()
  }, [isOpen])

  const lastSave = useRef<Promise<unknown>>(undefined)
  const store = async () => {
    const {blocks} = newest.current
    dispatch({do: 'send'})
    show({blocks})
    let joined: ReturnType<typeof joinBlocks> = {blocks, disputes: []}
    const changeBlocks = Database.laterBlocksChange()
    const earlier = lastSave.current
    const write = async () => {
      // This was written over the save before, which only now has ended.
      await earlier
      const known = withoutFiles(newest.current.kept)
      const mine = withoutFiles(blocks)
      await changeBlocks(navName, theirs => {
        joined = joinBlocks(known, mine, theirs)
        return Util.cleanPortalContent({content: joined.blocks}).content
      })
      return {navName}
    }
    const sentence = "We couldn't save your changes. They are still there when you edit this screen."
    const isStored = Boolean(await save(saveBlocks(blocks, write), {sentence}))
    dispatch({do: 'settle', isStored})
    const {kept, sent} = newest.current
    if (sent.length === 0) show({blocks: isStored ? joined.blocks : kept})
    if (isStored) refused.delete(place)
    else {
      refused.set(place, newest.current)
      openAgain()
    }
    return isStored && joined
  }

  return {
    list,
    newest,
    dispatch,
    discard: () => {
      refused.delete(place)
      dispatch({do: 'discard'})
    },
    /** Gives what came of them, or false if they were refused. */
    save: () => {
      const saving = store()
      lastSave.current = saving
      return saving
    },
    openAt: (block?: StoredBlock) => {
      sought.current = block
      openAgain()
    },
  }
}
