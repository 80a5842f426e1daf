type Typed = {current: string; next: string; again: string}

/** Why the password can't be changed yet. Undefined if it can. */
export function passwordProblem({current, next, again}: Typed) {
  if (!current) return 'Please enter your current password.'
  if (!next) return 'Please enter a new password.'
  if (next.length < 6) return 'Please enter a password that is at least 6 characters long.'
  if (!again) return 'Please confirm your new password.'
  if (next !== again) return 'Passwords do not match.'
}
