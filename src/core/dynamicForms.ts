import {build} from '#build/build'

/** Number of a field in the Google Form. */
export type FieldID = string | number

/** Options from a list in the app's database. An option can have a limited number of places. */
export type PlaceList = {dbSource: string; previouslySelectedText?: string}

export type DynamicFormQuestion = {
  text: string
  description?: string
  fieldID?: FieldID
  required?: boolean
  hidden?: boolean
  multiline?: boolean
  /**
   * The initial answer. Names like "firstName", "userType" and "userID" stand for the member's own data. Any other text
   * is the answer itself.
   */
  autoPopulate?: string
  options?: string[] | PlaceList
  allowOther?: boolean
}

/** A built-in form whose answers are submitted to a Google Form. */
export type DynamicFormDefinition = {
  title: string
  description?: string
  id: string
  confirmationMessage: string
  questions: DynamicFormQuestion[]
}

export type DynamicFormContent = Omit<DynamicFormDefinition, 'id'>

const firstName: DynamicFormQuestion = {text: 'First Name', autoPopulate: 'firstName', required: true}
const lastName: DynamicFormQuestion = {text: 'Last Name', autoPopulate: 'lastName', required: true}
const email: DynamicFormQuestion = {text: 'Email', autoPopulate: 'email', hidden: true}
const accountType: DynamicFormQuestion = {text: 'Account Type', autoPopulate: 'userType', hidden: true}
const aboutMember = [firstName, lastName, email, accountType]
const userID: DynamicFormQuestion = {text: 'User ID', autoPopulate: 'userID', hidden: true}

const classYears = Array.from({length: 4}, (_, n) => String(new Date().getFullYear() + n))

const pushNotification: DynamicFormContent = {
  title: 'Push Notification',
  description: 'Submit this form to instantly send a message.',
  confirmationMessage: 'Your message is now being sent!',
  questions: [
    {text: 'Secure Key', autoPopulate: build.adminPushFormKey, hidden: true},
    {text: 'Message Title', required: true},
    {text: 'Message Body', required: true},
    {text: 'Account Types', options: ['student', 'alum', 'parent', 'staff']},
    {text: 'Year', options: classYears, allowOther: true},
  ],
}

const testAppointment: DynamicFormContent = {
  title: 'COVID-19 Test',
  description: 'Choose a time for your test.',
  confirmationMessage: 'Your appointment is booked!',
  questions: [
    ...aboutMember,
    {
      text: 'Time Slot',
      required: true,
      options: {dbSource: 'timeSlotOptions', previouslySelectedText: "You're already scheduled for"},
    },
  ],
}

const officeSignIn: DynamicFormContent = {
  title: 'Student Access Office',
  description: 'Sign in when you arrive at the office.',
  confirmationMessage: "You're signed in!",
  questions: [
    ...aboutMember,
    {
      text: 'Service Required',
      required: true,
      options: ['Testing', 'Tutoring', 'Note taking', 'Meeting with staff'],
      allowOther: true,
    },
  ],
}

const offCampus: DynamicFormContent = {
  title: 'Off-Campus Survey',
  description: 'Let us know before you leave campus.',
  confirmationMessage: 'Thank you, travel safely!',
  questions: [
    ...aboutMember,
    {text: 'Residence Hall', required: true, options: ['North Hall', 'South Hall', 'East Hall', 'West Hall']},
    {text: 'Room Number', required: true},
    {text: 'Destination Address', required: true},
    {text: 'Time of Exit', required: true},
    {text: 'Expected Time of Return', required: true},
  ],
}

const forum = (title: string): DynamicFormContent => ({
  title,
  confirmationMessage: 'Your message has been posted!',
  questions: [
    {...firstName, required: false, hidden: true},
    {...lastName, required: false, hidden: true},
    email,
    userID,
    {text: 'Your Message', required: true, multiline: true},
  ],
})

const formContents = new Map<string, DynamicFormContent>([
  ['COVIDTestAppointment', testAppointment],
  ['StudentAccessOfficeSignIn', officeSignIn],
  ['WeekendOffCampus', offCampus],
  ['AlderwickForum', forum('Post to Community Forum')],
  ['MarlowFallsForum', forum('Post to Community Forum')],
  ['FallowmereForum', forum('Post to Community Forum')],
  ['BrevantForum', forum('Post to Forum')],
])
// Without the key, the server behind the form would refuse every message.
if (build.adminPushFormKey) formContents.set('AdminPushNotification', pushNotification)

/** Adds the ids of the Google Form that receives the answers. Returns undefined if the build has no such form. */
export function withGoogleForm(formName: string, form?: DynamicFormContent): DynamicFormDefinition | undefined {
  const googleForm = build.dynamicForms[formName]
  if (!form || !googleForm) return undefined
  const questions = form.questions.map((question, n) => ({...question, fieldID: googleForm.fieldIDs[n]}))
  return {...form, id: googleForm.id, questions}
}

/** The built-in form with this name. */
export const dynamicForm = (formName: string) => withGoogleForm(formName, formContents.get(formName))
