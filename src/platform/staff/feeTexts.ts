import {parseAmount, replaceDecimalComma} from '#/money/amounts'

/**
 * Whether it is unclear what a comma in the text means: "1,000" may be one or a thousand. Such a text is invalid until
 * the user corrects it.
 */
export const hasAmbiguousComma = (text: string) => replaceDecimalComma(text).includes(',')

const parseNumber = (text: string) => (hasAmbiguousComma(text) ? Number.NaN : (parseAmount(text) ?? 0))

/** Formats 0.0125 as "1.25". */
export const formatPercentText = (fraction = 0) => String(Math.round(fraction * 10000) / 100 || '0.0')

/** Parses "1.25" as 0.0125. */
export const parsePercent = (text: string) => Math.round(parseNumber(text) * 100) / 10000

export const formatCentsText = (cents = 0) => String(cents || 0)

/** Parses "30" as 30. */
export const parseCents = parseNumber
