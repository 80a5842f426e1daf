import {LayoutAnimation} from 'react-native'

const spring = {type: 'spring', property: 'scaleXY', springDamping: 0.7} as const

/** What moves with the next change of the screen goes there on a spring, and what is new grows. */
export const animateNextLayout = () => LayoutAnimation.configureNext({duration: 400, create: spring, update: spring})

/** Marks an element that may move. Phones don't need it. */
export const movable = (_name: string) => ({})
