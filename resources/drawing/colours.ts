// Colours that several drawings share. After a change, run `npx node resources/drawing/draw.ts` to update the files.

export const violet = '#5b59d6'
export const yellow = '#FFE845'
export const green = '#5EE97B'
export const orange = '#FFA945'
export const red = '#EB4520'
export const white = '#ffffff'

/** For outlines, faces and shadows. */
export const deepViolet = '#3f3da6'
export const softViolet = '#8f8de6'
export const lilac = '#c9c8f6'
export const mist = '#ecebfc'
export const coral = '#ff9a85'
export const leaf = '#2fbf57'
export const night = '#1f0041'

export const cardboard = {light: '#ffd49a', middle: '#f5b974', dark: '#dd9a4f', inside: '#b97a38'}

/** Colour of Wrenfield, the school service. */
export const wrenGreen = '#1f8a5b'

/** Colours of Ridgecombe, a ski pass with its own build. */
export const ice = {light: '#e3f4f6', middle: '#55b9c6', dark: '#1f6f7c'}

/** Colours of Lindenleaf, the edition for Montessori schools. */
export const linden = {light: '#bff2cb', middle: '#5EE97B', dark: '#2a7f4f'}
