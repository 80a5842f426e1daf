import type {ComponentProps} from 'react'
import {Analytics} from '#/services/Analytics'
import {useDialog} from '#/ui/AlertModal'
import {useBusy} from '#/ui/useBusy'
import {DetailAction} from './DetailAction'

type Props = Omit<ComponentProps<typeof DetailAction>, 'isBusy'> & {
  color: string
  question: {title: string; message: string; no: string; yes: string}
  /** Analytics event, logged when the dialog opens. */
  event?: string
  /** Called after the user has confirmed. */
  onPress: () => Promise<unknown>
}

/** A button for an action that can't be undone. It asks for confirmation first. */
export function ConfirmedAction({question, event, onPress, ...action}: Props) {
  const showDialog = useDialog()
  const {isBusy, run} = useBusy(onPress)
  const {title, message, no, yes} = question
  const ask = () => {
    if (event) Analytics.logEvent(event)
    const confirm = {text: yes, color: action.color, onPress: run}
    showDialog({maxWidth: 500, title, message, cancel: {text: no}, confirm})
  }
  return <DetailAction {...action} isBusy={isBusy} onPress={ask} />
}
