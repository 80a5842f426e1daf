import {useEffect, useReducer, useSyncExternalStore} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {arrivedFiles, listenToUploads} from '#/ui/uploads'
import {withArrivedFiles} from '../files'
import {editList, emptyList} from './editList'

/** The blocks of an open screen. Files that arrive find their blocks wherever these stand by then. */
export function useEditedList(atFirst: StoredBlock[]) {
  const [list, dispatch] = useReducer(editList, atFirst, blocks => editList(emptyList, {do: 'load', blocks}))
  const arrived = useSyncExternalStore(listenToUploads, arrivedFiles)
  // A list that an undo or a discard brings back may lack the address of a file that has arrived since.
  // biome-ignore lint/correctness/useExhaustiveDependencies: these two are what can bring such a block
  useEffect(() => dispatch({do: 'changeAll', to: withArrivedFiles}), [arrived, list.blocks])
  return [list, dispatch] as const
}
