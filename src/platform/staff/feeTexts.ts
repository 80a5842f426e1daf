import {numberIn} from '#/money/amounts'

/** 0.0125 as "1.25". */
export const formatPercentText = (fraction = 0) => String(Math.round(fraction * 10000) / 100 || '0.0')

/** "1.25" as 0.0125. */
export const formatPercentNumber = (text: string) => Math.round((numberIn(text) ?? 0) * 100) / 10000

export const formatCentsText = (cents = 0) => String(cents)

export const formatCentsNumber = (text: string) => numberIn(text) ?? 0
