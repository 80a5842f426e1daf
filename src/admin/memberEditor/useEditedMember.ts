import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {CanceledError} from '#/core/outcomes'
import type {Member} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

export type Change = {
  fields: Partial<Member>
  /** Called with the member's id, or the invitation's key. */
  store: (uid: string, isInvitation: boolean) => Promise<unknown>
  event?: string
  /** Parameters of the analytics event, by default the changed fields. */
  details?: object
  onStored?: () => void
  onRefused?: () => void
}

export type Edit = (change: Change) => void

type Options<User> = {
  isInvitation: boolean
  isStored: boolean
  onUserUpdated: (user: User) => void
  /** Called if the member was removed, or the invitation used, in the meantime. */
  onGone: () => void
}

/**
 * Optimistic updates of one member. A change shows at once, also in the list that this screen was opened from, and is
 * rolled back if it can't be stored. Groups and privileges also follow the changes of other admins live.
 */
export function useEditedMember<User extends Member>(
  given: User,
  {isInvitation, isStored, onUserUpdated, onGone}: Options<User>,
) {
  const {uid} = given
  const [user, setUser] = useState(given)
  const shown = useRef(given)
  const stored = useRef<Member>(given)
  const live = useRef<Pick<Member, 'groups' | 'privileges'>>({})
  const pendingCount = useRef(0)

  const show = (fields: Partial<Member>) => {
    shown.current = {...shown.current, ...fields}
    setUser(shown.current)
    onUserUpdated(shown.current)
  }

  const showLive = () => {
    const {groups, privileges} = shown.current
    const now = {groups, privileges, ...live.current}
    // While a change is pending, the live record may still lack it.
    if (pendingCount.current === 0 && JSON.stringify(now) !== JSON.stringify({groups, privileges})) show(now)
  }
  const follow = useEffectEvent((fields: typeof live.current) => {
    live.current = {...live.current, ...fields}
    showLive()
  })
  useEffect(() => {
    if (!isStored || !uid) return
    const ends = [
      Database.subscribeToUserGroups(uid, isInvitation, groups => follow({groups: groups ?? undefined})),
      Database.subscribeToUserPrivileges(uid, isInvitation, privileges =>
        follow({privileges: privileges ?? undefined}),
      ),
    ]
    return () => {
      for (const end of ends) end()
    }
  }, [uid, isInvitation, isStored])

  const edit: Edit = ({fields, store, event, details = fields, onStored, onRefused}) => {
    if (event) Analytics.logEvent(event, {user: uid, ...details})
    show(fields)
    if (!isStored || !uid) return
    const names = Object.keys(fields) as (keyof Member)[]
    const undo = () => {
      // Fields that were changed again meanwhile stay as they are: the later change has its own outcome.
      const refused = names.filter(name => shown.current[name] === fields[name])
      show(Object.fromEntries(refused.map(name => [name, stored.current[name]])))
      if (refused.length > 0) onRefused?.()
    }
    const storing = store(uid, isInvitation).catch(async refusal => {
      const isGone = (await Database.fetchUserByID(uid, isInvitation).catch(() => undefined)) === null
      if (isGone) onGone()
      throw isGone ? new CanceledError() : refusal
    })
    pendingCount.current++
    void save(storing, {undo}).then(isDone => {
      if (isDone) stored.current = {...stored.current, ...fields}
      pendingCount.current--
      showLive()
      if (isDone) onStored?.()
    })
  }
  return {user, edit}
}
