import {useEffect, useState} from 'react'
import type {Member} from '#/core/records'
import {meetMember} from './meetMember'

/** Who is here, as their record stood when the home screen opened. */
export function useMember() {
  const [member, setMember] = useState<Member | null>(null)
  useEffect(() => void meetMember().then(setMember), [])
  return member
}
