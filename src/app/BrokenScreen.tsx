import {Gone} from '#/core/outcomes'
import {ScreenFrame} from '#/ui/ScreenFrame'

const wait = {
  isLoading: false,
  failure: new Gone("This screen can't be shown. Whoever looks after it can correct that."),
  again: async () => {},
}

/** Stands in for a screen that holds something odd: the way back, and all other screens, stay open. */
export const BrokenScreen = () => <ScreenFrame wait={wait} />
