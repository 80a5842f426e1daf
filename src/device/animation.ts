import {platformOS} from './platform'

/** Browsers have no native driver, and React Native would log a warning. */
export const useNativeDriver = platformOS !== 'web'
