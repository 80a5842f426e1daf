import {useEffect, useReducer, useSyncExternalStore} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {arrivedFiles, listenToUploads} from '#/ui/uploads'
import {withArrivedFiles} from '../files'
import {editList, emptyList} from './editList'

/** The blocks of an open screen. Files that arrive find their blocks wherever these stand by then. */
export function useEditedList(atFirst: StoredBlock[]) {
  const [list, dispatch] = useReducer(editList, atFirst, blocks => editList(emptyList, {do: 'load', blocks}))
  const arrived = useSyncExternalStore(listenToUploads, arrivedFiles)
  // A list from before (an undo, a discard) may still wait for a file that is long there.
  // biome-ignore lint/correctness/useExhaustiveDependencies: these two are what can bring such a block
  useEffect(() => dispatch({do: 'changeAll', to: withArrivedFiles}), [arrived, list.blocks])
  return [list, dispatch] as const
}
