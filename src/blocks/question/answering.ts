import {createContext} from 'react'
import type {Answer, Answers} from '#/core/blocks'

type Answering = {
  answers: Answers
  /** Stays the same function, so that an answer draws one question. */
  answer: (id: string, value: Answer) => void
}

/** A form provides this and keeps the answers. Elsewhere they go nowhere. */
export const AnsweringContext = createContext<Answering>({answers: {}, answer: () => {}})
