import {LayoutAnimation} from 'react-native'

const spring = {type: 'spring', property: 'scaleXY', springDamping: 0.7} as const

/** Animates the next change of the layout: elements that move go to their new place on a spring, and new ones grow. */
export const animateNextLayout = () => LayoutAnimation.configureNext({duration: 400, create: spring, update: spring})

/** Marks an element that may move. Phones don't need it. */
export const movable = (_name: string) => ({})
