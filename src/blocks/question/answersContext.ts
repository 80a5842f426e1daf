import {createContext} from 'react'
import type {Answer, Answers} from '#/core/blocks'

type AnswersContextValue = {
  answers: Answers
  /** Must have a stable identity, so that an answer re-renders only one question. */
  onAnswer: (id: string, value: Answer) => void
}

/** The answers to the questions of a form. Without a provider, answers are ignored. */
export const AnswersContext = createContext<AnswersContextValue>({answers: {}, onAnswer: () => {}})
