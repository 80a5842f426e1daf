import dayjs from 'dayjs'
import advancedFormat from 'dayjs/plugin/advancedFormat'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import dayOfYear from 'dayjs/plugin/dayOfYear'

dayjs.extend(advancedFormat)
dayjs.extend(customParseFormat)
dayjs.extend(dayOfYear)

type PointInTime = Date | number | string

/** Numbers calendar days, so that two of them compare. Around New Year the numbers may jump by two. */
export function getDaysSince0(date: PointInTime = new Date()) {
  const day = dayjs(date)
  return day.year() * 366 + day.dayOfYear()
}

const nearDays = new Map([
  [-1, 'Yesterday'],
  [0, 'Today'],
  [1, 'Tomorrow'],
])

export function friendlyDate(date: PointInTime, {isLong = true, includeYear = false} = {}) {
  const day = dayjs(date)
  const distance = getDaysSince0(date) - getDaysSince0()
  if (Math.abs(distance) < 7) {
    const name = nearDays.get(distance) ?? day.format('dddd')
    return isLong ? `${name} (${day.format('MMM D')})` : name
  }
  const year = includeYear && day.year() !== dayjs().year() ? ', YYYY' : ''
  return day.format(`${isLong ? 'dddd, ' : ''}MMMM Do${year}`)
}

/** Moves the given time itself. Hours may be typed: "+1", "-12.5". */
export function addHours(time: Date, hours: number | string) {
  time.setTime(time.getTime() + (Number.parseFloat(String(hours)) || 0) * 3_600_000)
  return time
}

const clockForms = [' h:mm:ss A', ' h:mm A', ' H:mm:ss', ' H:mm', '']
const typedForms = ['M/D/YYYY', 'MMMM D, YYYY', 'MMM D, YYYY', 'M/D/YY'].flatMap(day =>
  clockForms.map(clock => day + clock),
)

/** "1/5/2024 3:30 PM", as people and spreadsheets write it, in the form that phones read too. The rest stays as it is. */
export function standardDate(typed: string) {
  if (/^\d{4}-/.test(typed)) return typed
  const text = typed.trim().replace(/\s*([ap])\.?m\.?$/i, (_, half: string) => ` ${half.toUpperCase()}M`)
  const time = dayjs(text, typedForms)
  if (!time.isValid()) return typed
  return time.format(text.includes(':') ? 'YYYY-MM-DDTHH:mm:ss' : 'YYYY-MM-DD')
}

export function secondsToFriendlyString(seconds: number) {
  const parts = [
    [Math.floor(seconds / 3600), 'hour'],
    [Math.floor((seconds % 3600) / 60), 'minute'],
    [seconds % 60, 'second'],
  ] as const
  return parts
    .filter(([count]) => count > 0)
    .map(([count, unit]) => `${count} ${unit}${count === 1 ? '' : 's'}`)
    .join(' and ')
}
