import {useEffect, useState} from 'react'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {requiredUpdate} from './requiredUpdate'

/** What to do about a program that is too old for this app; null for a good one. */
export function useRequiredUpdate() {
  const [update, setUpdate] = useState<ReturnType<typeof requiredUpdate>>(null)

  useEffect(() => {
    const check = async () => {
      let older: string | undefined
      const [store] = await Promise.all([
        Database.fetchAppStoreInfo(),
        Database.listenAppVersion((_, required) => {
          older = required
        }),
      ])
      setUpdate(requiredUpdate(Glob.get('appVersion'), store, older))
    }
    check().catch(() => {})
  }, [])

  return update
}
