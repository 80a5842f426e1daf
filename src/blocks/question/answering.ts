import {createContext} from 'react'
import type {Answer, Answers} from '#/core/blocks'

type Answering = {
  answers: Answers
  /** Must have a stable identity, so that an answer re-renders only one question. */
  answer: (id: string, value: Answer) => void
}

/** Forms provide this and store the answers. Without a provider, answers are ignored. */
export const AnsweringContext = createContext<Answering>({answers: {}, answer: () => {}})
