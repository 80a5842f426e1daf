import {type SetStateAction, useCallback, useEffect, useEffectEvent, useRef, useState} from 'react'
import {askBeforeClosing} from '#/device/leaving'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {save} from './save'
import {useLate} from './useLate'

/** Drafts that weren't sent or were refused, by purpose: they are there again when the form opens next. */
const left = new Map<string, {draft: unknown; stopAsking: () => void}>()

/** Keeps a draft. Browsers ask before closing the page, which would lose it. */
const leave = (key: string, draft: unknown) => {
  takeUp(key)
  left.set(key, {draft, stopAsking: askBeforeClosing('something that you wrote')})
}
const takeUp = (key: string) => {
  left.get(key)?.stopAsking()
  left.delete(key)
}

/** How long the thanks are shown without an answer before they say that it is late, in ms. */
const patience = 5000

/**
 * A draft in a form that says thanks before the server has answered. If it is refused, it comes back to the form, or to
 * the next one with the same purpose.
 * @param isKept for sheets and chats, which close without a question: an unsent draft is kept too.
 */
export function useSentDraft<Draft>(purpose: string, first: () => Draft, isKept = false) {
  const [key] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()} ${purpose}`)
  const begin = () => (left.has(key) ? (left.get(key)?.draft as Draft) : first())
  const [draft, showDraft] = useState(begin)
  /** The draft of this form, until the next one begins. It may change on its way, even when the form is closed. */
  const current = useRef({draft})
  const setDraft = useCallback((next: SetStateAction<Draft>) => {
    const {draft} = current.current
    current.current.draft = next instanceof Function ? next(draft) : next
    showDraft(current.current.draft)
  }, [])
  const [isSent, setIsSent] = useState(false)
  const [sending, setSending] = useState<object>()
  const isLate = useLate(sending, patience)
  const isOpen = useRef(true)
  const leaveTyped = useEffectEvent(() => {
    const isTyped = JSON.stringify(draft) !== JSON.stringify(first())
    if (isKept && isTyped && !isSent) leave(key, draft)
  })
  useEffect(() => {
    isOpen.current = true
    takeUp(key)
    return () => {
      isOpen.current = false
      leaveTyped()
    }
  }, [key])

  /** What was sent comes back, unless the next one is being written: then it waits for the one after that. */
  const undoOf = (sent: {draft: Draft}) => () => {
    if (isOpen.current && current.current === sent) setIsSent(false)
    else leave(key, sent.draft)
  }
  /** Gives the reply, or false once the person was told that it failed. */
  const send = <Reply extends object>(request: Promise<Reply>, sentence?: string) => {
    setIsSent(true)
    setSending(request)
    return save(request, {sentence, undo: undoOf(current.current)}).finally(() =>
      setSending(now => (now === request ? undefined : now)),
    )
  }
  /** Like `send`, for what waits on the device until it is sent: nobody has to stay. Tells whether it was. */
  const sendKept = (sending: Promise<unknown>, sentence?: string) => {
    const undo = undoOf(current.current)
    setIsSent(true)
    return sending.then(
      () => true,
      refusal => save(Promise.reject(refusal), {sentence, undo}),
    )
  }
  /** Empties the form to write another one, also while the last one is on its way. */
  const beginAnew = () => {
    current.current = {draft: begin()}
    showDraft(current.current.draft)
    takeUp(key)
    setIsSent(false)
  }
  return {draft, setDraft, isSent, isLate, send, sendKept, beginAnew}
}
