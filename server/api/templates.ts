import {accordion, customScreen, form, heading, list, question, type Screen, text} from './screens.ts'

const feedback = form('Feedback Form', 'suggestions', [
  text('Tell us what you like and what you miss. We read everything.'),
  question('What is on your mind?', {isRequired: true}),
  question('Your email, if you would like an answer'),
])
const signUpSheet = form('Sign-Up Sheet', 'edit', [
  text('Put yourself on the list.'),
  question('Your name', {isRequired: true, prefillWithUserField: 'fullName'}),
  question('How many of you are coming?', {inputType: 'number', isRequired: true}),
])
const contact = customScreen('Contact Us', 'email', [
  heading('Get in touch'),
  text('We are happy to hear from you.'),
  {type: 'button_email', title: 'Email Us', email: ''},
  {type: 'button_call', title: 'Call Us', number: ''},
])
const questions = customScreen('Questions & Answers', 'lightbulb', [
  heading('Questions & Answers'),
  accordion([
    ['How do I join?', 'Write your answer here.'],
    ['Whom can I ask?', 'Write your answer here.'],
  ]),
])
const hours = customScreen('Opening Hours', 'clock', [
  heading('Opening Hours'),
  list('Monday to Friday: 9:00 to 17:00', 'Saturday: 10:00 to 14:00', 'Sunday: closed'),
])
const programme = customScreen('Programme', 'schedule', [
  heading('Programme'),
  accordion([
    ['Morning', '9:00 Doors open\n10:00 Welcome'],
    ['Afternoon', '12:30 Lunch\n14:00 Everybody together'],
  ]),
])

const school = [
  customScreen('Lunch Menu', 'dining', [
    heading('This week'),
    list('Monday:', 'Tuesday:', 'Wednesday:', 'Thursday:', 'Friday:'),
    text('Tell us about allergies at any time.'),
  ]),
  form('Report an Absence', 'emergency', [
    question('Child’s name', {isRequired: true}),
    question('Which day?', {inputType: 'date', isRequired: true}),
    question('Anything we should know?'),
  ]),
]
const restaurant = [
  customScreen('Menu', 'dining', [
    heading('Starters'),
    list('Soup of the day'),
    heading('Mains'),
    list('Dish of the day'),
  ]),
  form('Book a Table', 'edit', [
    question('Which day?', {inputType: 'date', isRequired: true}),
    question('For how many?', {inputType: 'number', isRequired: true}),
  ]),
]
const worship = [
  customScreen('Services', 'church', [
    heading('Services'),
    list('Sunday 9:00', 'Sunday 11:00, with children’s programme'),
  ]),
  form('Prayer Request', 'suggestions', [
    question('What may we pray for?', {isRequired: true}),
    question('Your name, if you would like us to know', {prefillWithUserField: 'fullName'}),
  ]),
]

const templatesByType: Record<string, Screen[]> = {
  school,
  montessoriSchool: school,
  camp: school,
  restaurant,
  faithGroup: worship,
  company: [hours],
  ecommerce: [hours],
  library: [hours],
  golfClub: [hours],
  conference: [programme],
  careerFair: [programme],
  wedding: [programme],
  festivalParade: [programme],
  race: [programme],
}

/** Screens to start from, beginning with those for this type of community. */
export const templatesFor = (communityType: string) => [
  ...(Object.hasOwn(templatesByType, communityType) ? (templatesByType[communityType] ?? []) : []),
  contact,
  questions,
  feedback,
  signUpSheet,
]
