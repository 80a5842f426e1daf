import {NonRetryableError} from '#/core/outcomes'
import {ScreenFrame} from '#/ui/ScreenFrame'

/** A `NonRetryableError` is shown without the button "Try again", which wouldn't help here. */
const wait = {
  isLoading: false,
  failure: new NonRetryableError("This screen can't be shown. Whoever looks after it can correct that."),
  refetch: async () => {},
}

/**
 * Replaces a screen that failed to render, for example because of invalid content. The user can go back and use all
 * other screens.
 */
export const BrokenScreen = () => <ScreenFrame wait={wait} />
