import dayjs from 'dayjs'
import advancedFormat from 'dayjs/plugin/advancedFormat'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import dayOfYear from 'dayjs/plugin/dayOfYear'

dayjs.extend(advancedFormat)
dayjs.extend(customParseFormat)
dayjs.extend(dayOfYear)

type PointInTime = Date | number | string

/** Returns a number for the calendar day, to compare two days. After a year of 365 days, one number is skipped. */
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
  const distance = day.startOf('day').diff(dayjs().startOf('day'), 'day')
  if (Math.abs(distance) < 7) {
    const name = nearDays.get(distance) ?? day.format('dddd')
    return isLong ? `${name} (${day.format('MMM D')})` : name
  }
  const year = includeYear && day.year() !== dayjs().year() ? ', YYYY' : ''
  return day.format(`${isLong ? 'dddd, ' : ''}MMMM Do${year}`)
}

/** Changes the given date itself. `hours` may be a text that an admin has entered, such as "+1" or "-12.5". */
export function addHoursInPlace(time: Date, hours: number | string) {
  time.setTime(time.getTime() + (Number.parseFloat(String(hours)) || 0) * 3_600_000)
  return time
}

const dateFormats = [
  'M/D/YYYY',
  'YYYY/M/D',
  'YYYY-M-D',
  'MMMM D YYYY',
  'MMM D YYYY',
  'D MMMM YYYY',
  'D MMM YYYY',
  'M/D/YY',
]
const formats = dateFormats.flatMap(day =>
  [' h:mm:ss A', ' h:mm A', ' H:mm:ss', ' H:mm', ''].map(timeFormat => ({
    format: day + timeFormat,
    hasTime: timeFormat !== '',
  })),
)
/** "01/05" becomes "1/5". */
const withoutLeadingZeros = (text: string) => text.replace(/\b0+(?=\d)/g, '')

/**
 * Converts dates as people and spreadsheets write them, such as "1/5/2024 3:30 PM", to ISO format, which phones can
 * parse, too. Text that isn't clearly a date is returned unchanged.
 */
export function toISOFormat(input: string) {
  if (/^\d{4}-\d\d-\d\d(T|$)/.test(input)) return input
  const text = input
    .replace(/[\s,]+/g, ' ')
    .trim()
    .replace(/^[a-z]+day /i, '')
    .replace(/[a-z]+/gi, word => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .replace(/ ?([ap])\.?m\.?$/i, (_, half: string) => ` ${half.toUpperCase()}M`)
  for (const {format, hasTime} of formats) {
    const time = dayjs(text, format)
    // The parser also accepts text that it understood only partly, and month 25. So compare its result with the text.
    if (!time.isValid() || withoutLeadingZeros(time.format(format)) !== withoutLeadingZeros(text)) continue
    return time.format(hasTime ? 'YYYY-MM-DDTHH:mm:ss' : 'YYYY-MM-DD')
  }
  return input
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
