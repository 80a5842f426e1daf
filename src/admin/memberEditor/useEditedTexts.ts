import {useState} from 'react'
import {splitUserName} from '#/core/contacts'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'

const textsOf = ({email = '', phoneNumber = '', internalAdminNote = '', ...member}: Member) => ({
  name: fullName(member),
  email,
  phoneNumber,
  internalAdminNote,
})

type TextName = keyof ReturnType<typeof textsOf>

export const nameFrom = (text: string) => {
  const [firstName, lastName] = splitUserName(text)
  return {firstName, lastName}
}

/** The texts of the form's fields, together with the stored ones. */
export function useEditedTexts(user: Member) {
  const savedTexts = textsOf(user)
  const [texts, setTexts] = useState(savedTexts)

  const field = (name: TextName) => ({
    value: texts[name],
    savedText: savedTexts[name],
    onChangeText: (text: string) => setTexts(previous => ({...previous, [name]: text})),
  })
  // Names are stored without extra spaces, so these don't count as a change.
  const normalized = {...texts, name: texts.name === savedTexts.name ? savedTexts.name : fullName(nameFrom(texts.name))}
  const isUnsaved = (Object.keys(savedTexts) as TextName[]).some(name => normalized[name] !== savedTexts[name])
  return {field, isUnsaved}
}
