import {platformOS} from './platform'

/** An option of `Animated`. Browsers have no native driver, so `true` would cause a warning there. */
export const useNativeDriver = platformOS !== 'web'
