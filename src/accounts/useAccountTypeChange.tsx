import {useState} from 'react'
import {reasonOf} from '#/core/outcomes'
import type {AccountTypeWithKey} from '#/core/routes'
import {withArticle} from '#/core/withArticle'
import {needsPasscode} from '#/people/offeredTypes'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {InputBox} from '#/ui/InputBox'
import {save} from '#/ui/save'

/**
 * Sends the passcode of a locked account type to the server. Resolves to true if it is correct. Otherwise an alert says
 * what went wrong.
 */
async function unlockAccountType(key: string, passcode: string) {
  try {
    const {success, message} = await Database.tryToUnlockAccountType(key, passcode)
    if (success) return true
    const defaultMessage = 'Try a different passcode to access that secure account type.'
    Util.alert('Failed to save your changes', message || defaultMessage)
  } catch (error) {
    const message = reasonOf(error, 'Double-check your account type passcode and try again.')
    Util.alert('Something went wrong, sorry!', message)
  }
  return false
}

/** Gives the signed-in member the default home screen of an account type, unless they have opened another app. */
async function resetHomeScreen(key: string, appID: string) {
  const portals = await Database.getDefaultPortalMetadata(key)
  if (School.getDatabaseAppID() !== appID) return
  // `filterAllowedPortals` uses this type to decide which screens the member may see.
  Rex.setUserType(key)
  Rex.updateHome(portals)
  await Database.assignDefaultPortals(portals)
}

type Options = {
  types?: AccountTypeWithKey[]
  storedType: string | null
  type: string | null
  onHomeChanged?: () => void
}

/**
 * Helps a form to change the account type: it asks for the passcode if the new type is locked, and offers the default
 * home screen of that type.
 */
export function useAccountTypeChange({types, storedType, type, onHomeChanged}: Options) {
  const showDialog = useDialog()
  const [passcode, setPasscode] = useState('')
  const isChanged = type !== storedType
  const selectedType = types?.find(({key}) => key === type)
  const title = selectedType?.title ?? type ?? ''
  const isLocked = isChanged && selectedType !== undefined && needsPasscode(selectedType)

  const overwriteHome = async (key: string, saving: Promise<unknown>) => {
    const appID = School.getDatabaseAppID()
    if ((await saving) && (await save(resetHomeScreen(key, appID)))) onHomeChanged?.()
  }
  const keepHome = async (saving: Promise<unknown>) => {
    const appID = School.getDatabaseAppID()
    if (!(await saving) || School.getDatabaseAppID() !== appID) return
    // Records that the member has arranged the home screen, so that it no longer follows the defaults.
    await save(Database.userCustomizedHomeScreen())
    // The home screen also offers other screens, which the new type may see.
    onHomeChanged?.()
  }
  return {
    isChanged,
    passcodeField: isLocked ? (
      <InputBox
        openStyle
        header="Account Type Passcode"
        placeholder="Passcode"
        description={`${title} is a secure account type. You need a secret code in order to use this app as ${withArticle(title.toLowerCase())}. If you have the secret code, please enter it here.`}
        autoCapitalize="none"
        value={passcode}
        onChangeText={setPasscode}
      />
    ) : null,
    unlock: async () => !isLocked || unlockAccountType(type ?? '', passcode),
    /** Asks whether to reset the home screen, while the new type is being saved. */
    offerDefaultHome(saving: Promise<unknown>) {
      if (!isChanged || !type) return
      showDialog({
        title: 'You changed your account type!',
        message: `Do you want to also reset your portal configuration to be the default ${title.toLowerCase()} portal configuration? This would overwrite the order of everything on your homescreen.`,
        // `cancel` only means the left button.
        cancel: {text: '💥 Overwrite', onPress: () => void overwriteHome(type, saving)},
        confirm: {text: '✋ Nope', onPress: () => void keepHome(saving)},
        disableOutsideTouch: true,
      })
    },
  }
}
