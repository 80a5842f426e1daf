import {Analytics} from '#/services/Analytics'
import {ButtonRow} from './ButtonRow'
import {type ButtonOptions, buttonActions, buttonIcons} from './buttonActions'
import {type ButtonBody, type ButtonLook, FilledButton} from './FilledButton'
import {useBusy} from './useBusy'

type ButtonProps = Omit<ButtonBody, 'onPress'> &
  ButtonLook & {
    /** If this returns a promise, the button spins and is disabled until it settles. */
    onPress?: () => unknown
    /** The text while it spins; empty where a small button has no room beside the spinner. */
    busyText?: string
    /** Also spins while this is true, for work that goes on elsewhere, as in a dialog. */
    isBusy?: boolean
    /** Calls, writes an e-mail or a text message by itself, unless `onPress` says otherwise. */
    type?: string
    options?: ButtonOptions & {alignLeft?: boolean}
    /** A row of a menu, which has no other look. */
    isLinkStyle?: boolean
  }

/** Does one thing at a time, and shows while it does. */
export function Button({
  text = 'Submit',
  busyText,
  onPress,
  type = 'default',
  options = {},
  isLinkStyle,
  ...look
}: ButtonProps) {
  const act = onPress ?? buttonActions[type]?.(options, look.errorMessage)
  const {isBusy: isActing, run} = useBusy(() => {
    Analytics.logEvent('touch_button', {text, type, options})
    return act?.()
  })
  const isBusy = isActing || Boolean(look.isBusy)
  const body = {
    text: isBusy ? (busyText ?? text) : text,
    onPress: act && run,
    disabled: look.disabled || look.asleep || isBusy,
    isBusy,
  }
  if (isLinkStyle) return <ButtonRow {...look} {...body} />
  return <FilledButton {...look} {...body} icon={look.icon || buttonIcons[type]} alignLeft={options.alignLeft} />
}
