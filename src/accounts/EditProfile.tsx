import {useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import type {ScreenProps} from '#/core/routes'
import {isEmail} from '#/core/text'
import {alertIfRemoved} from '#/people/alertIfRemoved'
import {fetchOfferedTypes} from '#/people/offeredTypes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {saveOrQueue} from '#/ui/save'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {GoogleNote} from './GoogleNote'
import {useAccountTypeChange} from './useAccountTypeChange'
import {useHasGoogleSignIn} from './useHasGoogleSignIn'

/** A field of the member's record as text. Null if the field is missing. */
const fieldText = (record: object, key: string) => {
  const value: unknown = Reflect.get(record, key)
  return value === undefined || value === null ? null : String(value)
}

/** The error message if the name is missing, or if the user has entered an invalid e-mail address. Otherwise null. */
function validationError(profile: Member, changedKeys: string[]) {
  if (!fullName(profile)) return 'Please enter your name'
  const email = profile.email?.trim() ?? ''
  return changedKeys.includes('email') && !isEmail(email) ? `"${email}" isn't an email address` : null
}

/**
 * Edits the member's name, e-mail address, answers to the app's questions, and account type. `checkRefresh` reloads the
 * home screen.
 */
export function EditProfile({route}: ScreenProps<'editProfile'>) {
  const member = useRead(() => Database.fetchAllUserData(), [])
  const questions = useRead(async () => (await Database.fetchUserAccountFields()).fieldsArray, [])
  const types = useRead(fetchOfferedTypes, [])
  const hasGoogle = useHasGoogleSignIn(member.value?.email)
  const showDialog = useDialog()

  const [edits, setEdits] = useState<Record<string, string>>({})
  const [isSaving, setIsSaving] = useState(false)
  const stored = member.value ?? {}
  const profile = {...stored, ...edits}
  // Only changed fields are stored: others may have been changed on another device.
  const changedKeys = Object.keys(edits).filter(key => edits[key] !== (fieldText(stored, key) ?? ''))
  useAskBeforeLeaving(changedKeys.length > 0 && !isSaving)

  const setField = (key: string, value: string) => setEdits(others => ({...others, [key]: value}))
  const type = fieldText(profile, 'type')
  const newType = useAccountTypeChange({
    types: types.value,
    storedType: fieldText(stored, 'type'),
    type,
    onHomeChanged: route?.params?.checkRefresh,
  })

  const store = async () => {
    const [firstName, lastName, email] = ['firstName', 'lastName', 'email'].map(
      key => fieldText(profile, key)?.trim() ?? '',
    )
    const answers = Object.fromEntries((questions.value ?? []).map(({key}) => [key, fieldText(profile, key)]))
    const properties = {first_name: firstName, last_name: lastName, email, ...answers}
    const fields: Record<string, unknown> = {...answers, firstName, lastName, type, email}
    Analytics.setUserProperties(properties)
    Analytics.logEvent('touch_editProfile_saveChanges', properties)

    const saving = saveOrQueue(Database.writeUserData(Object.fromEntries(changedKeys.map(key => [key, fields[key]]))))
    newType.offerDefaultHome(saving)
    const outcome = await saving
    // Saving failed, so this closes the question whether to use the default home screen of the new account type.
    if (!outcome) return showDialog(null)
    const show = (changes: object) => member.setValue(previous => ({...previous, ...changes}))
    if (outcome === 'queued') return show(edits)
    if (changedKeys.includes('email') && Firebase.getUser()?.email?.toLowerCase() !== email?.toLowerCase()) {
      // The new e-mail address was refused, as an alert has explained. The other changes are saved. The field shows the
      // stored address again.
      const {email: _, ...others} = edits
      show(others)
      return setEdits(others)
    }
    show(edits)
    if (!newType.isChanged) showDialog({title: 'Account details updated 👍'})
  }

  const submit = async () => {
    const error = validationError(profile, changedKeys)
    if (error) return showDialog({title: error})
    setIsSaving(true)
    const appID = School.getDatabaseAppID()
    // If an admin has removed the member meanwhile, an alert says so and reloads the app. Without this check, saving a
    // new e-mail address could make them join again, and other changes would be refused without a reason.
    // `alertIfRemoved` recognises removed members by their missing e-mail address, so it can't check members who never
    // had one.
    if (stored.email && (await alertIfRemoved())) return
    // `store` changes the profile in the current app, and the user may have opened another one meanwhile.
    if ((await newType.unlock()) && School.getDatabaseAppID() === appID) await store()
    setIsSaving(false)
  }

  const field = (
    key: string,
    header?: string,
    options?: {maxLength?: number; keyboardType?: 'numeric' | 'email-address'},
  ) => (
    <InputBox
      key={key}
      openStyle
      header={header}
      value={fieldText(profile, key)}
      onChangeText={text => setField(key, text)}
      {...options}
    />
  )

  return (
    <ScreenContainer title="Edit Profile" wait={[member, questions, types]} style={styles.body}>
      {hasGoogle ? <GoogleNote email={member.value?.email ?? ''} /> : null}
      {field('firstName', 'First Name', {maxLength: 20})}
      {field('lastName', 'Last Name')}
      {hasGoogle ? null : field('email', 'Email', {maxLength: 254, keyboardType: 'email-address'})}
      {questions.value?.map(({key, title}) =>
        field(key, title, key === 'year' ? {maxLength: 4, keyboardType: 'numeric'} : {}),
      )}
      <Dropdown
        header="Account Type"
        flexibleWidth
        items={types.value?.map(({key, title}) => ({value: key, text: title ?? key}))}
        value={type}
        onSelect={key => setField('type', key)}
      />
      {newType.passcodeField}
      {isSaving ? (
        <ActivityIndicator size="large" color="gray" accessibilityLabel="Saving" style={styles.below} />
      ) : (
        <Button text="Save Changes" onPress={submit} style={styles.below} />
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  // The first field has its own margin.
  body: {paddingTop: 6},
  below: {marginTop: 40},
})
