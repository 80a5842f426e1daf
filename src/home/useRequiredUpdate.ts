import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'
import {requiredUpdate} from './requiredUpdate'

async function checkVersion() {
  let older: string | undefined
  const [store] = await Promise.all([
    Database.fetchAppStoreInfo(),
    Database.listenAppVersion((_, required) => {
      older = required
    }),
  ])
  return requiredUpdate(Glob.get('appVersion'), store, older)
}

/** What to do about a program that is too old for this app; nothing for a good one. */
export const useRequiredUpdate = () => useRead(checkVersion, []).value
