import dayjs from 'dayjs'
import {useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useToday} from '#/ui/useToday'

/**
 * The care log of one day, initially today. While another day is loading, the log is empty, so that no entry appears
 * under the wrong date.
 */
export function useCareLog(childID: number) {
  const [day, setDay] = useState(() => new Date())
  const [hasChangedDay, setHasChangedDay] = useState(false)
  const today = useToday()
  const date = dayjs(day).format('YYYY-MM-DD')
  const readLog = async () => (await Database.wfFetchOwnChildDailyTracking(childID, date, date)).data
  const log = useRead(readLog, [childID, date])
  const selectDay = (newDay: Date) => {
    setHasChangedDay(true)
    setDay(newDay)
  }
  return {
    log,
    day,
    selectDay,
    readLog,
    /** Whether the user has selected a day, or the log still shows yesterday after midnight. */
    hasShownOtherDay: hasChangedDay || day.getTime() < today,
  }
}
