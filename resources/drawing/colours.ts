/** The colours of every drawing. Change one, run `node resources/drawing/draw.ts`, and all of them follow. */
export const violet = '#5b59d6'
export const yellow = '#FFE845'
export const green = '#5EE97B'
export const orange = '#FFA945'
export const red = '#EB4520'

export const deepViolet = '#3f3da6'
export const softViolet = '#8f8de6'
export const lilac = '#c9c8f6'
export const mist = '#ecebfc'
export const white = '#ffffff'
export const cardboard = '#f2b56b'
export const coral = '#ff9a85'
