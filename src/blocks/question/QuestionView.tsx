import {use} from 'react'
import {View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {useHeadingColor, useTextColor} from '#/ui/background'
import {HeadingColorContext} from '#/ui/FieldHeading'
import {AnswerableQuestion} from './AnswerableQuestion'
import {AnswersContext} from './answersContext'

export function QuestionView({item}: {item: QuestionBlock}) {
  const {answers, onAnswer} = use(AnswersContext)
  const headingColor = useHeadingColor()
  const isOnDark = useTextColor() === 'white'
  return (
    // Headings of fields are dark by default, and would be invisible on a dark screen.
    <HeadingColorContext value={isOnDark ? headingColor : undefined}>
      <View style={{marginHorizontal: 20}}>
        <AnswerableQuestion question={item} value={answers[item.id ?? '']} onAnswer={onAnswer} />
      </View>
    </HeadingColorContext>
  )
}
