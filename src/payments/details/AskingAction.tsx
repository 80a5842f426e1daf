import type {ComponentProps} from 'react'
import {Analytics} from '#/services/Analytics'
import {useDialog} from '#/ui/AlertModal'
import {useBusy} from '#/ui/useBusy'
import {DetailAction} from './DetailAction'

type Props = Omit<ComponentProps<typeof DetailAction>, 'isBusy'> & {
  color: string
  question: {title: string; message: string; no: string; yes: string}
  /** Logged when the question is opened. */
  event?: string
  /** Once the person has said yes. */
  onPress: () => Promise<unknown>
}

/** Something that can't be undone, and is asked about first. */
export function AskingAction({question, event, onPress, ...action}: Props) {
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
