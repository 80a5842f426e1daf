import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {CanceledError} from '#/core/outcomes'
import type {Member} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {School} from '#/services/School'
import {save} from '#/ui/save'

export type Change = {
  fields: Partial<Member>
  /** Called with the member's ID, or the invitation's key. */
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
  /** False for new invitations: their values are only passed to `onUserUpdated`. */
  isStored: boolean
  onUserUpdated: (user: User) => void
  /** Called if the member was removed, or the invitation used, in the meantime. */
  onGone: () => void
}

/**
 * Optimistic updates of one member. A change shows at once, also in the list that this screen was opened from. It is
 * rolled back if it can't be stored. Changes to groups and privileges by other admins appear live.
 */
export function useEditedMember<User extends Member>(
  initialUser: User,
  {isInvitation, isStored, onUserUpdated, onGone}: Options<User>,
) {
  const {uid} = initialUser
  const [user, setUser] = useState(initialUser)
  const displayed = useRef(initialUser)
  const stored = useRef<Member>(initialUser)
  const liveFields = useRef<Pick<Member, 'groups' | 'privileges'>>({})
  const pendingCount = useRef(0)

  const show = (fields: Partial<Member>) => {
    displayed.current = {...displayed.current, ...fields}
    setUser(displayed.current)
    onUserUpdated(displayed.current)
  }

  const showLive = () => {
    const {groups, privileges} = displayed.current
    const latest = {groups, privileges, ...liveFields.current}
    // While a change is pending, the live record may still lack it.
    if (pendingCount.current === 0 && JSON.stringify(latest) !== JSON.stringify({groups, privileges})) show(latest)
  }
  const receiveLive = useEffectEvent((fields: typeof liveFields.current) => {
    liveFields.current = {...liveFields.current, ...fields}
    showLive()
  })
  useEffect(() => {
    if (!isStored || !uid) return
    const unsubscribes = [
      Database.subscribeToUserGroups(uid, isInvitation, groups => receiveLive({groups: groups ?? undefined})),
      Database.subscribeToUserPrivileges(uid, isInvitation, privileges =>
        receiveLive({privileges: privileges ?? undefined}),
      ),
    ]
    return () => {
      for (const unsubscribe of unsubscribes) unsubscribe()
    }
  }, [uid, isInvitation, isStored])

  const edit: Edit = ({fields, store, event, details = fields, onStored, onRefused}) => {
    if (event) Analytics.logEvent(event, {user: uid, ...details})
    show(fields)
    if (!isStored || !uid) return
    const fieldNames = Object.keys(fields) as (keyof Member)[]
    const undo = () => {
      // Fields that were changed again meanwhile stay as they are: the later change is rolled back on its own if it
      // fails.
      const namesToUndo = fieldNames.filter(name => displayed.current[name] === fields[name])
      show(Object.fromEntries(namesToUndo.map(name => [name, stored.current[name]])))
      if (namesToUndo.length > 0) onRefused?.()
    }
    const appID = School.getDatabaseAppID()
    const writing = store(uid, isInvitation).catch(async refusal => {
      const latest = await Database.fetchUserByID(uid, isInvitation).catch(() => undefined)
      // If the admin has opened another app meanwhile, the member is missing only there.
      const isGone = latest === null && School.getDatabaseAppID() === appID
      if (isGone) onGone()
      // `onGone` already tells the admin what happened, and `save` shows no alert for a `CanceledError`.
      throw isGone ? new CanceledError() : refusal
    })
    pendingCount.current++
    void save(writing, {undo}).then(isDone => {
      if (isDone) stored.current = {...stored.current, ...fields}
      pendingCount.current--
      showLive()
      if (isDone) onStored?.()
    })
  }
  return {user, edit}
}
