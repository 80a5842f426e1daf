/**
 * What an admin accepts before an app and a school at Wrenfield share data. The text is both shown and sent with the
 * request.
 */
export const dataSharingAgreement = [
  "By ticking this box and integrating my organization's Wrenfield account with Vantilo, I declare the following:",
  "(A) I have read and agree to Wrenfield's terms of service and privacy policy.",
  '(B) I have the authority to enter into this agreement.',
  '(C) I have the authority to bind my organization to it.',
  'On behalf of my organization, I also confirm that:',
  '(i) it holds all necessary rights in the personal data that moves between the two accounts, which includes education records protected by FERPA;',
  '(ii) it permits Wrenfield and Vantilo to integrate the two accounts and to transfer that data between them;',
  '(iii) it has obtained every consent that this requires from students, teachers, schools and others whose data it is.',
  'If I do not agree to all of this, I will not integrate the accounts.',
].join('\n\n')
