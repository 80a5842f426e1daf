import {useEffect, useRef, useState} from 'react'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {save} from './save'

/** What its writer left without sending it, or what was refused by then: it stands there again when they come back. */
const left = new Map<string, unknown>()

/**
 * What somebody writes in a form that says its thanks before the server has answered. What is refused comes back to
 * the form, or to the next one with the same purpose.
 * @param isKept for sheets, which one stray tap closes: what was typed there waits too.
 */
export function useSentDraft<Draft>(purpose: string, first: () => Draft, isKept = false) {
  const [key] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()} ${purpose}`)
  const [draft, setDraft] = useState(() => (left.has(key) ? (left.get(key) as Draft) : first()))
  const [isSent, setIsSent] = useState(false)
  const newest = useRef({draft, isSent})
  newest.current = {draft, isSent}
  const isOpen = useRef(true)
  useEffect(() => {
    isOpen.current = true
    left.delete(key)
    return () => {
      isOpen.current = false
      if (isKept && !newest.current.isSent) left.set(key, newest.current.draft)
    }
  }, [key, isKept])

  /** Gives the reply, or false once the person was told that it failed. */
  const send = <Reply extends object>(sending: Promise<Reply>, sentence?: string) => {
    setIsSent(true)
    const undo = () => {
      setIsSent(false)
      if (!isOpen.current) left.set(key, newest.current.draft)
    }
    return save(sending, {sentence, undo})
  }
  /** For one more of the same kind. */
  const beginAnew = () => {
    setDraft(first())
    setIsSent(false)
  }
  return {draft, setDraft, isSent, send, beginAnew}
}
