import {useRef, useState} from 'react'
import type {Member} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {save} from '#/ui/save'

export type Change = {
  fields: Partial<Member>
  /** Gets whose fields they are: a member's, or an invitation's. */
  store: (uid: string, isInvitation: boolean) => Promise<void>
  event?: string
  details?: object
  onRefused?: () => void
}

export type Edit = (change: Change) => void

type Options<User> = {isInvitation: boolean; isStored: boolean; onUserUpdated: (user: User) => void}

/** The record as it is shown. Each change is seen at once, here and by the surroundings; what is refused is taken back. */
export function useEditedMember<User extends Member>(
  given: User,
  {isInvitation, isStored, onUserUpdated}: Options<User>,
) {
  const [user, setUser] = useState(given)
  const shown = useRef(given)
  const stored = useRef<Member>(given)

  const show = (fields: Partial<Member>) => {
    shown.current = {...shown.current, ...fields}
    setUser(shown.current)
    onUserUpdated(shown.current)
  }

  const edit: Edit = ({fields, store, event, details, onRefused}) => {
    const {uid} = given
    if (event) Analytics.logEvent(event, {user: uid, ...details})
    show(fields)
    if (!isStored || !uid) return
    const names = Object.keys(fields) as (keyof Member)[]
    const undo = () => {
      // What was changed again meanwhile has its own answer to wait for.
      const refused = names.filter(name => shown.current[name] === fields[name])
      show(Object.fromEntries(refused.map(name => [name, stored.current[name]])))
      if (refused.length > 0) onRefused?.()
    }
    void save(store(uid, isInvitation), {undo}).then(isDone => {
      if (isDone) stored.current = {...stored.current, ...fields}
    })
  }
  return {user, edit}
}
