import {useCallback, useEffect, useState} from 'react'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {readHere} from './readHere'

/** What the member is in this app, and may do. Other screens find it in the session. */
export function usePrivileges() {
  const [privileges, setPrivileges] = useState<PrivilegeKey[]>([])
  const [seesAllFeeds, setSeesAllFeeds] = useState<boolean>()

  const keep = useCallback((keys: PrivilegeKey[]) => {
    Rex.setSessionMemory('adminPrivileges', keys)
    setPrivileges(keys)
  }, [])

  useEffect(() => {
    Rex.setSessionMemory('adminPrivileges', [])
    const read = async () => {
      let userType = ''
      const [keys] = await Promise.all([
        Database.fetchUserPrivileges(),
        Database.listenUserType((type = '') => {
          userType = type
        }),
      ])
      return {keys, userType}
    }
    void readHere(read).then(({keys, userType}) => {
      Rex.setUserType(userType)
      keep(keys.sort())
      setSeesAllFeeds(keys.includes('EditAllPortals'))
    })
  }, [keep])

  return {
    privileges,
    /** Unknown at first. It outlasts a look at the app as a member: what is hidden then must not get lost. */
    seesAllFeeds,
    turnOffAdminPrivileges: useCallback(() => keep([]), [keep]),
  }
}
