const isHex = (color: unknown): color is string => /^#[\da-f]{6}$/i.test(String(color))

export const hexToRgb = (color: string) => [1, 3, 5].map(start => Number.parseInt(color.slice(start, start + 2), 16))

export const rgbToHex = (...channels: number[]) =>
  `#${channels.map(channel => Math.min(255, Math.round(channel)).toString(16).padStart(2, '0')).join('')}`

// The following functions return a colour unchanged if it is missing or not written as #rrggbb.

/** Mixes the colour with white. `amount` is the proportion of white. */
export const getSuperLightColor = <Color extends string | null | undefined>(color: Color, amount = 0.9) =>
  isHex(color) ? rgbToHex(...hexToRgb(color).map(channel => channel * (1 - amount) + 255 * amount)) : color

export const getTranslucentColor = <Color extends string | null | undefined>(color: Color, alpha = 0.5) =>
  isHex(color) ? `rgba(${[...hexToRgb(color), alpha].join(', ')})` : color
