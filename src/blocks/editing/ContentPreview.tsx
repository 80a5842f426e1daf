import {type ComponentProps, type ReactElement, use, useCallback, useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {Answer, Answers} from '#/core/blocks'
import {dayAnswer, questionsIn, withPrefills} from '#/core/formAnswers'
import {Inert} from '#/device/Inert'
import {StatusMessage} from '#/ui/StatusMessage'
import {useToday} from '#/ui/useToday'
import {BlockContext} from '../blockContext'
import {ContentList} from '../ContentList'
import {AnsweringContext} from '../question/answering'

type Props = ComponentProps<typeof ContentList> & {
  navName: string
  FormSubmitButton?: ReactElement
}

/** The blocks as members will see them. Questions can be tried; their answers aren't stored. */
export function ContentPreview({navName, FormSubmitButton, ...content}: Props) {
  const {blocks} = content
  const {user: member} = use(BlockContext)
  const [typed, setTyped] = useState<Answers>({})
  const answer = useCallback((id: string, value: Answer) => setTyped(now => ({...now, [id]: value})), [])
  const today = dayAnswer(useToday())
  const answering = useMemo(() => {
    const known = {member, saved: member?.savedFormAnswers?.[navName], today}
    return {answers: withPrefills(typed, questionsIn(blocks), known), answer}
  }, [typed, blocks, member, navName, today, answer])
  return (
    <>
      <StatusMessage
        type="info"
        message="This is a preview of your changes. Press the checkmark above to save or discard."
        style={styles.note}
      />
      <AnsweringContext value={answering}>
        <ContentList {...content} bottom={FormSubmitButton && <Inert isInert>{FormSubmitButton}</Inert>} />
      </AnsweringContext>
    </>
  )
}

const styles = StyleSheet.create({note: {alignSelf: 'center', marginTop: 10}})
