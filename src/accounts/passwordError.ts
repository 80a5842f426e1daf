type PasswordInput = {currentPassword: string; newPassword: string; confirmation: string}

/** Why the password can't be changed yet. Undefined if it can. */
export function passwordError({currentPassword, newPassword, confirmation}: PasswordInput) {
  if (!currentPassword) return 'Please enter your current password.'
  if (!newPassword) return 'Please enter a new password.'
  if (newPassword.length < 6) return 'Please enter a password that is at least 6 characters long.'
  if (!confirmation) return 'Please confirm your new password.'
  if (newPassword !== confirmation) return 'Passwords do not match.'
}
