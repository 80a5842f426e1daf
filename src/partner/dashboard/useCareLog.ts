import dayjs from 'dayjs'
import {useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useToday} from '#/ui/useToday'

/**
 * The care log of one day, initially today. It is empty while another day is loading, so that no entry appears under a
 * wrong date.
 */
export function useCareLog(childID: number) {
  const [day, setDay] = useState(() => new Date())
  const [wasTurned, setWasTurned] = useState(false)
  const today = useToday()
  const date = dayjs(day).format('YYYY-MM-DD')
  const read = async () => (await Database.wfFetchOwnChildDailyTracking(childID, date, date)).data
  const log = useRead(read, [childID, date])
  const turnTo = (other: Date) => {
    setWasTurned(true)
    setDay(other)
  }
  return {log, day, turnTo, read, hasLeftToday: wasTurned || day.getTime() < today}
}
