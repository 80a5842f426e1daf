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

export const nameFrom = (typed: string) => {
  const [firstName, lastName] = splitUserName(typed)
  return {firstName, lastName}
}

/** The contents of the text fields, together with the stored texts. */
export function useTypedTexts(user: Member) {
  const saved = textsOf(user)
  const [typed, setTyped] = useState(saved)

  const field = (name: TextName) => ({
    value: typed[name],
    saved: saved[name],
    onChangeText: (text: string) => setTyped(now => ({...now, [name]: text})),
  })
  // Names are stored without extra spaces, so these don't count as a change.
  const storable = {...typed, name: typed.name === saved.name ? saved.name : fullName(nameFrom(typed.name))}
  const isUnsaved = (Object.keys(saved) as TextName[]).some(name => storable[name] !== saved[name])
  return {field, isUnsaved}
}
