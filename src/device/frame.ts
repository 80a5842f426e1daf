import {Dimensions} from 'react-native'

const {width, height} = Dimensions.get('window')

/** What the program takes its measures from, read once. */
export const frame = {width, height}

/** Only a browser's window changes. */
export const frameScale = () => 1
