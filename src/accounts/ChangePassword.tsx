import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {signInFailure} from '#/people/signInFailure'
import {signOut} from '#/people/signOut'
import {useLastAdminWarning} from '#/people/useLastAdminWarning'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {useBusy} from '#/ui/useBusy'
import {GoogleNote} from './GoogleNote'
import {passwordError} from './passwordError'
import {useHasGoogleSignIn} from './useHasGoogleSignIn'

const dangerRed = Glob.get('dangerRed')

/** Changes the password, or e-mails a link to reset it. Also leads to the form for deleting the account. */
export function ChangePassword({navigation, route}: ScreenProps<'changePassword'>) {
  const showDialog = useDialog()
  const member = useRead(() => Database.fetchAllUserData(), [])
  const email = member.value?.email ?? ''
  const hasGoogle = useHasGoogleSignIn(email)
  const lastAdminWarning = useLastAdminWarning(Firebase.getUserID())

  const [currentPassword, setCurrentPassword] = useState('')
  const [newPassword, setNewPassword] = useState('')
  const [confirmation, setConfirmation] = useState('')

  /** Runs one operation at a time, and shows an alert if it fails. */
  const {isBusy, run} = useBusy(async (work: () => Promise<unknown>) => {
    try {
      await work()
    } catch (error) {
      Util.alert('Error', explain(error))
    }
  })

  const updatePassword = () => {
    const error = passwordError({currentPassword, newPassword, confirmation})
    if (error) return showDialog({title: 'Error', message: error})
    Analytics.logEvent('touch_changePassword_saveChanges')
    run(async () => {
      await Database.updateUserPassword(currentPassword, newPassword)
      Util.alert('Your password has been updated!')
      if (navigation.isFocused()) navigation.goBack()
    })
  }

  const sendResetEmail = () => {
    Analytics.logEvent('touch_changePassword_passwordResetViaEmailConfirm')
    run(async () => {
      await Database.sendPasswordResetEmail()
      await signOut(`Email sent to ${email}! You're now logged out.`)
    })
  }
  const confirmReset = () => {
    Analytics.logEvent('touch_changePassword_resetPasswordViaEmail')
    showDialog({
      title: 'Send a password-reset email?',
      message: `This will log you out of your account right now and will send an email to ${email}.`,
      cancel: {text: 'Cancel'},
      confirm: {text: 'Yes', onPress: sendResetEmail},
    })
  }

  const openDeletionForm = () => {
    const {userIsCreator} = route?.params ?? {}
    navigation.push('dynamicForm', {navName: 'DeleteVantiloAccount', isGlobalForm: true, userIsCreator})
  }
  const confirmDeletion = () => {
    Analytics.logEvent('touch_changePassword_deleteAccount')
    if (!lastAdminWarning) return openDeletionForm()
    showDialog({
      title: 'Leave your app without an admin?',
      message: lastAdminWarning,
      cancel: {text: 'Cancel'},
      confirm: {text: 'Go on', onPress: openDeletionForm},
    })
  }

  return (
    <ScreenContainer title="Account Settings" wait={member}>
      {hasGoogle ? (
        <GoogleNote email={email} />
      ) : (
        <>
          <SectionHeading isFirst style={styles.heading}>
            Change Your Password
          </SectionHeading>
          {/* Reviewers at the app stores share the demo account. None of them should change its password. */}
          {email === Glob.get('demoAccountEmail') ? null : (
            <>
              <InputBox
                header="Current Password"
                description="The password you have"
                secure
                value={currentPassword}
                onChangeText={setCurrentPassword}
              />
              <InputBox
                header="New Password"
                description="The password you want"
                secure
                isNewPassword
                value={newPassword}
                onChangeText={setNewPassword}
              />
              <InputBox
                header="Confirm New Password"
                description="Type your new password again"
                secure
                isNewPassword
                value={confirmation}
                onChangeText={setConfirmation}
              />
              <Button text="Update Password" isIncomplete={isBusy} onPress={updatePassword} style={styles.update} />
            </>
          )}
          <Text style={styles.forgotten}>Can't remember your current password?</Text>
          <Button text="Reset by Email" small flat outline isIncomplete={isBusy} onPress={confirmReset} />
        </>
      )}
      <View style={styles.danger}>
        <Text role="heading" style={styles.dangerHeading}>
          Danger Zone
        </Text>
        <Text style={styles.dangerText}>Submit this form to permanently delete your account:</Text>
        <Button
          text="Delete My Account"
          small
          flat
          outline
          color={dangerRed}
          style={styles.delete}
          onPress={confirmDeletion}
        />
      </View>
    </ScreenContainer>
  )
}

function explain(error: unknown) {
  const {code, message} = signInFailure(error)
  // Newer Firebase projects report a wrong password as `invalid-credential`.
  if (code === 'auth/wrong-password' || code === 'auth/invalid-credential') {
    return "The current password you entered was incorrect. If you can't remember your current password, consider reseting your password by email."
  }
  return message ?? String(error)
}

const styles = StyleSheet.create({
  heading: {color: Glob.get('gray')},
  update: {marginTop: 25},
  forgotten: {marginTop: 40, marginBottom: 5, color: Glob.get('gray'), textAlign: 'center'},
  danger: {
    width: 0.96 * Glob.get('dimensions').width,
    alignSelf: 'center',
    alignItems: 'center',
    marginTop: 50,
    padding: 15,
    borderWidth: 5,
    borderColor: dangerRed,
    backgroundColor: '#aaa',
  },
  dangerHeading: {fontSize: 20, fontWeight: 'bold', color: 'black'},
  delete: {backgroundColor: 'white'},
  dangerText: {marginVertical: 10, color: 'black', textAlign: 'center'},
})
