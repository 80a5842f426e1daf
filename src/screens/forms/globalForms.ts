import {type DynamicFormContent, type DynamicFormQuestion, withGoogleForm} from '#/core/dynamicForms'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'

const globalForms = new Map<string, DynamicFormContent & {unknownApp: string}>([
  [
    'SuggestionBox',
    {
      title: 'Suggestions',
      description:
        "Thanks for your suggestions! We love feedback and we're always working hard to make your app better.",
      confirmationMessage: 'Thanks so much for your feedback! We really appreciate it 🙂',
      unknownApp: 'Unknown',
      questions: [
        {
          text: 'Suggestions',
          description: 'or ideas, comments, feedback, or anything!',
          required: true,
          multiline: true,
        },
      ],
    },
  ],
  [
    'RequestCustomPortal',
    {
      title: 'Custom Portal',
      description: "Tell us what you're looking for! We'll reach out and work with you to make your vision a reality.",
      confirmationMessage: 'Thanks! We will follow up with you with more information as soon as possible.',
      unknownApp: 'Unknown Organization',
      questions: [{text: 'Describe the portal you want', required: true, multiline: true}],
    },
  ],
  [
    'DeleteVantiloAccount',
    {
      title: 'Delete Account',
      description:
        'By submitting this form, you confirm that you want us to PERMANENTLY DELETE your account & data on all our systems. This is permanent and cannot be undone. If you would rather deactivate your account, feel free to go back and sign out, or just delete this app off your phone. If you submit this form, we will delete your account within 1 week.',
      confirmationMessage: 'Signing you out now. We will delete your account & data within 7 days 👍',
      unknownApp: 'Unknown Organization',
      questions: [
        {text: "Type your account's email address to confirm.", required: true, multiline: true},
        {text: 'Any feedback you want to share with us?', description: '(Optional)', multiline: true},
      ],
    },
  ],
])

/**
 * A question that users don't see, since it is answered automatically. `autoPopulate` is the name of a field in the
 * member's record, such as "firstName", or the answer itself.
 */
const hiddenQuestion = (text: string, autoPopulate: string): DynamicFormQuestion => ({
  text,
  autoPopulate,
  required: true,
  hidden: true,
})

/**
 * A form for contacting the platform's staff from any app. Hidden questions tell them who is writing, and from which
 * app. The answers are sent to a Google Form.
 */
export function globalForm(navName: string) {
  const form = globalForms.get(navName)
  if (!form) return undefined
  const {unknownApp, questions, ...texts} = form
  const sender = [
    hiddenQuestion('First Name', 'firstName'),
    hiddenQuestion('Last Name', 'lastName'),
    hiddenQuestion('Email', 'email'),
    hiddenQuestion('Organization', Rex.getConfig()?.names?.full || unknownApp),
    hiddenQuestion('App Database ID', School.getDatabaseAppID() || 'Unknown'),
    hiddenQuestion('User ID', Firebase.getUserID() || 'Unknown'),
  ]
  return withGoogleForm(navName, {...texts, questions: [...sender, ...questions]})
}
