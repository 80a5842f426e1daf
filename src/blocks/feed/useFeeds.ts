import {useMemo, useState} from 'react'
import type {StoredBlock} from '#/core/blocks'
import {type Feeds, feedOf, marksIn} from './feeds'

/** The filters of a screen's feeds. Sheets that were read anew bring them back as they begin; the choices stay. */
export function useFeeds(blocks: StoredBlock[], rows: Feeds['rows']) {
  const [choices, setChoices] = useState<Feeds['choices']>({})
  const [turned, setTurned] = useState<{with: Feeds['rows']; feeds: Record<string, boolean>}>()

  return useMemo(() => {
    const atFirst = marksIn(blocks).map(mark => [feedOf(mark), mark.showFiltersOpenByDefault === true])
    const open: Record<string, boolean> = {
      ...Object.fromEntries(atFirst),
      ...(turned?.with === rows ? turned.feeds : {}),
    }
    const turn = (feed: string, isOpen: boolean) => setTurned({with: rows, feeds: {...open, [feed]: isOpen}})
    return {
      rows,
      choices,
      isOpen: (feed: string) => open[feed] === true,
      open: (feed: string) => turn(feed, true),
      choose: (feed: string, column: string, choice: {type: 'exact' | 'search'; value: string}) =>
        setChoices(now => ({...now, [feed]: {...now[feed], [column]: choice}})),
      clear: (feed: string) => {
        turn(feed, false)
        setChoices(now => ({...now, [feed]: undefined}))
      },
    }
  }, [blocks, rows, choices, turned])
}
