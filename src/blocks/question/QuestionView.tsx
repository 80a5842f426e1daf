import {use} from 'react'
import {View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {AnswerableQuestion} from './AnswerableQuestion'
import {AnswersContext} from './answersContext'

export function QuestionView({item}: {item: QuestionBlock}) {
  const {answers, onAnswer} = use(AnswersContext)
  return (
    <View style={{marginHorizontal: 20}}>
      <AnswerableQuestion question={item} value={answers[item.id ?? '']} onAnswer={onAnswer} />
    </View>
  )
}
