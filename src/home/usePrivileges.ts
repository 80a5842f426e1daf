import {useCallback, useEffect, useState} from 'react'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import {tryAgain} from '#/core/tryAgain'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {stayingInThisApp} from './stayingInThisApp'

/** What the member is in this app, and may do. Other screens find it in the session. */
export function usePrivileges() {
  const [privileges, setPrivileges] = useState<PrivilegeKey[]>([])
  const [seesAllFeeds, setSeesAllFeeds] = useState<boolean>()

  const keep = useCallback((keys: PrivilegeKey[]) => {
    Rex.setSessionMemory('adminPrivileges', keys)
    setPrivileges(keys)
  }, [])

  useEffect(() => {
    const isStillHere = stayingInThisApp()
    Rex.setSessionMemory('adminPrivileges', [])
    const read = async () => {
      let userType = ''
      const [keys] = await Promise.all([
        Database.fetchUserPrivileges(),
        Database.listenUserType((type = '') => {
          userType = type
        }),
      ])
      if (!isStillHere()) return
      Rex.setUserType(userType)
      keep(keys.sort())
      setSeesAllFeeds(keys.includes('EditAllPortals'))
    }
    void tryAgain(read)
  }, [keep])

  return {
    privileges,
    /** Unknown at first. It outlasts a look at the app as a member: what is hidden then must not get lost. */
    seesAllFeeds,
    turnOffAdminPrivileges: useCallback(() => keep([]), [keep]),
  }
}
