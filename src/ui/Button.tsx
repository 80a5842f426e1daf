import {Analytics} from '#/services/Analytics'
import {type ButtonOptions, buttonActions, buttonIconIDs} from './buttonActions'
import {type ButtonLook, type CommonButtonProps, FilledButton} from './FilledButton'
import {MenuRowButton} from './MenuRowButton'
import {useBusy} from './useBusy'

type ButtonProps = Omit<CommonButtonProps, 'onPress'> &
  ButtonLook & {
    /** If this returns a promise, the button is busy (disabled, with a spinner) until the promise settles. */
    onPress?: () => unknown
    /** The text while the button is busy. Pass an empty text if a small button only has room for the spinner. */
    busyText?: string
    /** Also makes the button busy, for work that was started elsewhere, as in a dialog. */
    isBusy?: boolean
    /** "call", "email" and the like have a default action, which `onPress` overrides. */
    type?: string
    options?: ButtonOptions & {alignLeft?: boolean}
    /** Renders the button as a row of a menu. */
    isLinkStyle?: boolean
  }

/** A button that ignores taps while its action is running. */
export function Button({
  text = 'Submit',
  busyText,
  onPress,
  type = 'default',
  options = {},
  isLinkStyle,
  ...look
}: ButtonProps) {
  const action = onPress ?? buttonActions[type]?.(options, look.errorMessage)
  const {isBusy: isActing, run} = useBusy(() => {
    Analytics.logEvent('touch_button', {text, type, options})
    return action?.()
  })
  const isBusy = isActing || Boolean(look.isBusy)
  const body = {
    text: isBusy ? (busyText ?? text) : text,
    onPress: action && run,
    disabled: look.disabled || look.isIncomplete || isBusy,
    isBusy,
  }
  if (isLinkStyle) return <MenuRowButton {...look} {...body} />
  return <FilledButton {...look} {...body} icon={look.icon || buttonIconIDs[type]} alignLeft={options.alignLeft} />
}
