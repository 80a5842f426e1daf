import {type SetStateAction, useCallback, useEffect, useEffectEvent, useRef, useState} from 'react'
import {blockUnload} from '#/device/beforeUnload'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {save} from './save'
import {useIsReplyLate} from './useIsReplyLate'

/** Drafts that weren't sent or were refused, by purpose. The form shows them when it opens again. */
const unsentDrafts = new Map<string, {draft: unknown; unblockUnload: () => void}>()

/** Stores a draft. Browsers ask before closing the page, since that would lose it. */
const saveUnsent = (key: string, draft: unknown) => {
  removeUnsent(key)
  unsentDrafts.set(key, {draft, unblockUnload: blockUnload('something that you wrote')})
}
const removeUnsent = (key: string) => {
  unsentDrafts.get(key)?.unblockUnload()
  unsentDrafts.delete(key)
}

/**
 * Holds what the user enters in a form. `isSent` is true as soon as the user sends the draft, so that the form can
 * confirm this before the server has responded. If the server refuses the draft, the form shows it again. If the form
 * is closed by then, the next form with the same purpose shows it.
 * With `savesUnsent`, a draft is also kept if the user closes the form without sending it. Sheets and chats need this,
 * since they close without a warning.
 */
export function useRestorableDraft<Draft>(
  purpose: string,
  createDraft: () => Draft,
  {savesUnsent = false}: {savesUnsent?: boolean} = {},
) {
  const [key] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()} ${purpose}`)
  const initialDraft = () => (unsentDrafts.has(key) ? (unsentDrafts.get(key)?.draft as Draft) : createDraft())
  const [draft, setShownDraft] = useState(initialDraft)
  /**
   * Holds the draft in an object that `startNew` replaces with a new one. So `createUndo` can tell whether the form
   * still shows the draft that was sent, and restores it with all changes that were made while it was being sent.
   */
  const draftRef = useRef({draft})
  const setDraft = useCallback((next: SetStateAction<Draft>) => {
    const {draft} = draftRef.current
    draftRef.current.draft = next instanceof Function ? next(draft) : next
    setShownDraft(draftRef.current.draft)
  }, [])
  const [isSent, setIsSent] = useState(false)
  const [sending, setSending] = useState<object>()
  const isLate = useIsReplyLate(sending)
  const isOpen = useRef(true)
  const saveOnClose = useEffectEvent(() => {
    const hasChanged = JSON.stringify(draft) !== JSON.stringify(createDraft())
    if (savesUnsent && hasChanged && !isSent) saveUnsent(key, draft)
  })
  useEffect(() => {
    isOpen.current = true
    removeUnsent(key)
    return () => {
      isOpen.current = false
      saveOnClose()
    }
  }, [key])

  /**
   * Returns a function that shows a sent draft again if sending has failed. If this form is closed or already shows the
   * next draft, the next form with this purpose shows the sent one.
   */
  const createUndo = (sent: {draft: Draft}) => () => {
    if (isOpen.current && draftRef.current === sent) setIsSent(false)
    else saveUnsent(key, sent.draft)
  }
  /** Resolves to the reply. If the draft was refused or there was no response, tells the user and resolves to false. */
  const send = <Reply extends object>(request: Promise<Reply>, errorMessage?: string) => {
    setIsSent(true)
    setSending(request)
    return save(request, {errorMessage, undo: createUndo(draftRef.current)}).finally(() =>
      setSending(latest => (latest === request ? undefined : latest)),
    )
  }
  /**
   * Like `send`, for drafts that an outbox stores until they are sent, so that the user needn't wait. Resolves to
   * whether the draft was sent.
   */
  const sendViaOutbox = (sending: Promise<unknown>, errorMessage?: string) => {
    const undo = createUndo(draftRef.current)
    setIsSent(true)
    return sending.then(
      () => true,
      error => save(Promise.reject(error), {errorMessage, undo}),
    )
  }
  /** Clears the form for the next draft, even while the last one is being sent. */
  const startNew = () => {
    draftRef.current = {draft: initialDraft()}
    setShownDraft(draftRef.current.draft)
    removeUnsent(key)
    setIsSent(false)
  }
  return {draft, setDraft, isSent, isLate, send, sendViaOutbox, startNew}
}
