import {useState} from 'react'
import {reasonOf} from '#/core/outcomes'
import {Util} from '#/services/Util'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {CodeForm, type CodeFormProps} from './CodeForm'

type Props = Pick<CodeFormProps, 'cannotNavigateBack' | 'subtitle' | 'children'> & {
  initialPasscode?: string
  check: (passcode: string) => Promise<{success?: boolean; message?: string}>
  onUnlock: () => void
}

/** Asks for a passcode. It isn't stored on the device. */
export function PasscodeForm({initialPasscode = '', check, onUnlock, ...form}: Props) {
  const navigation = useNavigation()
  const [passcode, setPasscode] = useState(initialPasscode)

  const submit = useBusy(async () => {
    if (!passcode) return
    try {
      const {success, message} = await check(passcode)
      // The user may have gone back meanwhile.
      if (!navigation.isFocused()) return
      if (success) onUnlock()
      else Util.alert('Failed to unlock', message || 'Try a different passcode.')
    } catch (error) {
      if (!navigation.isFocused()) return
      Util.alert('Something went wrong, sorry!', reasonOf(error, 'Double-check your passcode and try again.'))
    }
  })

  return (
    <CodeForm
      {...form}
      title="Enter passcode"
      placeholder="Passcode"
      code={passcode}
      setCode={setPasscode}
      buttonText="Submit"
      isChecking={submit.isBusy}
      onSubmit={submit.run}
    />
  )
}
