import {createContext} from 'react'
import type {Answer, Answers} from '#/core/blocks'

type Answering = {
  answers: Answers
  /** Stays the same function, so that an answer draws one question. */
  answer: (id: string, value: Answer) => void
}

/** Whoever asks the questions keeps the answers; a screen that is no form keeps none. */
export const AnsweringContext = createContext<Answering>({answers: {}, answer: () => {}})
