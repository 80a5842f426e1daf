import {useState} from 'react'
import {replaceLocalFiles} from '#/blocks/files'
import type {StoredBlock} from '#/core/blocks'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useBusy} from '#/ui/useBusy'
import {beforeLastRequest, blocksIn, type Message, withRequest} from './conversation'

/** A conversation in which the AI creates or changes a screen. It is kept until the user leaves the screen. */
export function useConversation(blocks: StoredBlock[], onReplace: (blocks: StoredBlock[]) => void) {
  const [isOpen, setIsOpen] = useState(false)
  const [prompt, setPrompt] = useState('')
  const [history, setHistory] = useState<Message[]>([])
  const [hasFailed, setHasFailed] = useState(false)

  const fail = (error: unknown) => {
    Analytics.logEvent('error_dynamic_generateScreenWithAI', {error: error instanceof Error ? error.message : error})
    setHasFailed(true)
  }

  const {isBusy, run: submit} = useBusy(async () => {
    Analytics.logEvent('touch_dynamic_generateScreenFromAIPrompt', {prompt})
    setHasFailed(false)
    const messages = withRequest(history, replaceLocalFiles(blocks), prompt)
    setHistory(messages)
    const response = await Database.generateScreenWithAI(messages).catch((error: unknown) => {
      // The request failed, so it is removed from the conversation.
      setHistory(history)
      fail(error)
    })
    if (response === undefined) return
    Analytics.logEvent('action_dynamic_generateScreenWithAI', {prompt, messages, response})
    try {
      const content = blocksIn(response)
      onReplace(content)
      Analytics.logEvent('action_dynamic_generateScreenWithAISucceeded', {content})
    } catch (error) {
      fail(error)
    }
  })

  return {
    isOpen,
    toggle: () => {
      Analytics.logEvent('touch_dynamic_vantiloAIFloatingActionButton')
      setIsOpen(!isOpen)
    },
    prompt,
    isBusy,
    hasFailed,
    isScreenEmpty: blocks.length === 0,
    canUndo: history.some(({role}) => role === 'assistant'),
    changePrompt: (text: string) => {
      setPrompt(text)
      setHasFailed(false)
    },
    submit,
    undo: () => {
      Analytics.logEvent('touch_dynamic_undoLastAIAction')
      const previous = beforeLastRequest(history)
      if (!previous) return
      setHistory(previous.history)
      onReplace(previous.blocks)
    },
  }
}

export type Conversation = ReturnType<typeof useConversation>
