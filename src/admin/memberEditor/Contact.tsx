import type {ComponentProps} from 'react'
import type {Member} from '#/core/records'
import {isEmail, isPhoneNumber} from '#/core/text'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {InputBox} from '#/ui/InputBox'
import {SectionHeading} from '#/ui/SectionHeading'
import {ContactButtons} from './ContactButtons'
import {SavedField} from './SavedField'
import type {Change, Edit} from './useEditedMember'
import {nameFrom, type useEditedTexts} from './useEditedTexts'

type Props = Omit<ComponentProps<typeof ContactButtons>, 'phoneNumber' | 'invitationEmail' | 'saveInvitationEmail'> & {
  user: Member
  edit: Edit
  field: ReturnType<typeof useEditedTexts>['field']
  isEditable: boolean
  /** Whether the sign-up form asks for a phone number. */
  asksForPhone: boolean
}

/** The member's name and the ways to reach them. */
export function Contact({user, edit, field, isEditable, asksForPhone, ...buttonProps}: Props) {
  const {textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}
  const [name, email, phone] = [field('name'), field('email'), field('phoneNumber')]
  // Viewers without access to contact details get only the name. Empty fields would claim that there are no details.
  const seesContactDetails = isEditable || Boolean(user.email)
  const hasPhoneField =
    seesContactDetails && (textMessagingEnabled || phoneCallsEnabled || asksForPhone || phone.value || phone.savedText)

  const saveName = () => {
    const names = nameFrom(name.value)
    // Keyboards add a space after a suggested word. It isn't stored, so the save button would stay.
    name.onChangeText(name.value.trim())
    edit({
      fields: names,
      store: (...member) => Database.setUserName(names.firstName, names.lastName, ...member),
      event: 'touch_manageUser_saveName',
      details: {name: name.value},
    })
  }
  const saveEmail = (callbacks?: Pick<Change, 'onStored' | 'onRefused'>) =>
    edit({
      ...callbacks,
      fields: {email: email.value},
      store: key => Database.setUserInvitationEmail(email.value, key),
      event: 'touch_manageUser_saveEmail',
    })
  const savePhoneNumber = () =>
    edit({
      fields: {phoneNumber: phone.value},
      store: (...member) => Database.setUserPhoneNumber(phone.value, ...member),
      event: 'touch_manageUser_savePhoneNumber',
    })

  return (
    <>
      <SectionHeading>Contact</SectionHeading>
      <SavedField {...name} placeholder="Name" editable={isEditable} saveText="Save name" onSave={saveName} />
      {buttonProps.isInvitation ? (
        <SavedField
          {...email}
          placeholder="Email"
          keyboardType="email-address"
          editable={isEditable}
          validationError={!isEmail(email.value) && 'Email is invalid'}
          saveText="Save email"
          onSave={() => saveEmail()}
        />
      ) : seesContactDetails ? (
        <InputBox
          flexibleWidth
          placeholder="Email"
          value={user.email && `${user.email} (set by ${user.firstName || 'user'})`}
          editable={false}
        />
      ) : null}
      {hasPhoneField ? (
        <SavedField
          {...phone}
          placeholder="Phone Number"
          keyboardType="phone-pad"
          editable={isEditable}
          validationError={phone.value ? !isPhoneNumber(phone.value) && 'Phone number is invalid' : undefined}
          saveText="Save phone number"
          onSave={savePhoneNumber}
        />
      ) : null}
      {isEditable ? (
        <ContactButtons
          {...buttonProps}
          user={user}
          phoneNumber={phone.value}
          invitationEmail={email.value}
          saveInvitationEmail={saveEmail}
        />
      ) : null}
    </>
  )
}
