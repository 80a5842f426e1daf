import {useEffect, useState} from 'react'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {meetMember} from './meetMember'

/** Who is here, as their record stood when the home screen opened. */
export function useMember() {
  const [member, setMember] = useState<Member | null>(null)
  // Most screens read the record: so it stays at hand.
  useEffect(() => Database.subscribeToMember(), [])
  useEffect(() => void meetMember().then(setMember), [])
  return member
}
