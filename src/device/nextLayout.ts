import {LayoutAnimation} from 'react-native'

const spring = {type: 'spring', property: 'scaleXY', springDamping: 0.7} as const

/** Animates the next layout change: existing elements move to their new position, and new ones grow. */
export const animateNextLayout = () => LayoutAnimation.configureNext({duration: 400, create: spring, update: spring})

/** Marks an element that may move. Needed only in browsers. */
export const layoutAnimationProps = (_name: string) => ({})
