import {use} from 'react'
import {View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {AnswerableQuestion} from './AnswerableQuestion'
import {AnsweringContext} from './answering'

export function QuestionView({item}: {item: QuestionBlock}) {
  const {answers, answer} = use(AnsweringContext)
  return (
    <View style={{marginHorizontal: 20}}>
      <AnswerableQuestion question={item} value={answers[item.id ?? '']} answer={answer} />
    </View>
  )
}
