import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {askBeforeClosing} from '#/device/leaving'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {save} from './save'

/** What its writer left without sending it, or what was refused by then: it stands there again when they come back. */
const left = new Map<string, {draft: unknown; stopAsking: () => void}>()

/** A browser asks before it forgets it. */
const leave = (key: string, draft: unknown) => {
  takeUp(key)
  left.set(key, {draft, stopAsking: askBeforeClosing('something that you wrote')})
}
const takeUp = (key: string) => {
  left.get(key)?.stopAsking()
  left.delete(key)
}

/** How long thanks stand there without an answer, in ms. */
const patience = 5000

/**
 * What somebody writes in a form that says its thanks before the server has answered. What is refused comes back to
 * the form, or to the next one with the same purpose.
 * @param isKept for sheets, which one stray tap closes: what was typed there waits too.
 */
export function useSentDraft<Draft>(purpose: string, first: () => Draft, isKept = false) {
  const [key] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()} ${purpose}`)
  const [draft, setDraft] = useState(() => (left.has(key) ? (left.get(key)?.draft as Draft) : first()))
  const [isSent, setIsSent] = useState(false)
  const [isLate, setIsLate] = useState(false)
  const newest = useRef(draft)
  newest.current = draft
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

  const undo = () => {
    setIsSent(false)
    if (!isOpen.current) leave(key, newest.current)
  }
  /** Gives the reply, or false once the person was told that it failed. */
  const send = <Reply extends object>(sending: Promise<Reply>, sentence?: string) => {
    setIsSent(true)
    const waiting = setTimeout(() => setIsLate(true), patience)
    return save(sending, {sentence, undo}).finally(() => {
      clearTimeout(waiting)
      setIsLate(false)
    })
  }
  /** The same for what waits on the device until it has arrived: nobody has to stay for it. Gives whether it did. */
  const sendKept = (sending: Promise<unknown>, sentence?: string) => {
    setIsSent(true)
    return sending.then(
      () => true,
      refusal => save(Promise.reject(refusal), {sentence, undo}),
    )
  }
  /** For one more of the same kind. */
  const beginAnew = () => {
    setDraft(first())
    setIsSent(false)
  }
  return {draft, setDraft, isSent, isLate, send, sendKept, beginAnew}
}
