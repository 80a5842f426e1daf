import {useEffect, useRef, useState} from 'react'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {save} from './save'

/** What was refused after its writer had gone on: it stands there again when they come back. */
const refused = new Map<string, unknown>()

/**
 * What somebody writes in a form that says its thanks before the server has answered. What is refused comes back to
 * the form, or to the next one with the same purpose.
 */
export function useSentDraft<Draft>(purpose: string, first: () => Draft) {
  const [key] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()} ${purpose}`)
  const [draft, setDraft] = useState(() => (refused.has(key) ? (refused.get(key) as Draft) : first()))
  const [isSent, setIsSent] = useState(false)
  const newest = useRef(draft)
  newest.current = draft
  const isOpen = useRef(true)
  useEffect(() => {
    isOpen.current = true
    refused.delete(key)
    return () => {
      isOpen.current = false
    }
  }, [key])

  /** Gives the reply, or false once the person was told that it failed. */
  const send = <Reply extends object>(sending: Promise<Reply>, sentence?: string) => {
    setIsSent(true)
    const undo = () => {
      setIsSent(false)
      if (!isOpen.current) refused.set(key, newest.current)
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
