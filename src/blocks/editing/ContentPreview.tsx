import {type ComponentProps, type ReactElement, use, useCallback, useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Answer, Answers} from '#/core/blocks'
import {dayAnswer, questionsIn, withPrefills} from '#/core/formAnswers'
import {Inert} from '#/device/Inert'
import {StatusMessage} from '#/ui/StatusMessage'
import {useToday} from '#/ui/useToday'
import {BlockContext} from '../blockContext'
import {ContentList} from '../ContentList'
import {AnswersContext} from '../question/answersContext'

type Props = ComponentProps<typeof ContentList> & {
  navName: string
  FormSubmitButton?: ReactElement
}

/** The blocks as members will see them. Admins can try the questions, but the answers aren't stored. */
export function ContentPreview({navName, FormSubmitButton, ...content}: Props) {
  const {blocks} = content
  const {user: member} = use(BlockContext)
  const [enteredAnswers, setEnteredAnswers] = useState<Answers>({})
  const onAnswer = useCallback(
    (id: string, value: Answer) => setEnteredAnswers(previous => ({...previous, [id]: value})),
    [],
  )
  const today = dayAnswer(useToday())
  const answersContext = useMemo(() => {
    const prefills = {member, saved: member?.savedFormAnswers?.[navName], today}
    return {answers: withPrefills(enteredAnswers, questionsIn(blocks), prefills), onAnswer}
  }, [enteredAnswers, blocks, member, navName, today, onAnswer])
  return (
    <>
      <StatusMessage
        type="info"
        message="This is a preview of your changes. Press the checkmark above to save or discard."
        style={styles.note}
      />
      <AnswersContext value={answersContext}>
        <ContentList {...content} bottom={FormSubmitButton && <Inert isInert>{FormSubmitButton}</Inert>} />
      </AnswersContext>
    </>
  )
}

const styles = StyleSheet.create({note: {alignSelf: 'center', marginTop: 10}})
