import {parseAmount, withDecimalPoint} from '#/money/amounts'

/** "1,000" may mean a thousand or one, so it is refused until the user corrects it. */
export const isUnclear = (typed: string) => withDecimalPoint(typed).includes(',')

const numberOf = (typed: string) => (isUnclear(typed) ? Number.NaN : (parseAmount(typed) ?? 0))

/** Formats 0.0125 as "1.25". */
export const formatPercentText = (fraction = 0) => String(Math.round(fraction * 10000) / 100 || '0.0')

/** Parses "1.25" as 0.0125. */
export const formatPercentNumber = (text: string) => Math.round(numberOf(text) * 100) / 10000

export const formatCentsText = (cents = 0) => String(cents || 0)

export const formatCentsNumber = numberOf
