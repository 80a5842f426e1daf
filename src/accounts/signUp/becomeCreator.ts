import {Glob} from '#/services/Glob'
import {build} from '#build/build'
import type {Services} from '../services'

type Creator = {firstName?: string; organization?: string}

const hour = 3_600_000
const day = 24 * hour

/** What the platform's help contact writes to new creators in their first month. */
const letters = (first: string, organization: string) => [
  {
    delay: hour,
    title: 'Want any help?',
    body: `Hey ${first}, congrats on starting to make an app for ${organization}! 🎉\n  \nI'm Jorek, one of the creators of Vantilo. If you have any questions or want help with anything, reply to this message and I'd be happy to help.`,
    chatEnabled: true,
  },
  {
    delay: day,
    title: 'Here are some tutorials',
    body: `Hey ${first}, check out these tutorials to help you get started with your app.`,
    url: build.tutorialsURL,
  },
  {
    delay: 7 * day,
    title: 'Checking in',
    body: `Hey ${first}, this is just an automated notification to check in. It's been 7 days since you started creating your app for ${organization}! 🎉  Reply to this message if you'd like help with anything.`,
    chatEnabled: true,
  },
  {
    delay: 14 * day,
    title: '14-day check-in',
    body: `You started making an app for ${organization} 14 days ago! Time flies, huh? Let us know if you have any questions we can help with 🙂`,
    chatEnabled: true,
  },
  {
    delay: 30 * day,
    title: 'Happy 1-month anniversary',
    body: `Hey ${first}! This is your last automated notification. You started making your Vantilo app 30 days ago, so we just wanted to say congrats 🎉  We won't bother you anymore with automated notifications, but reach out any time if you have questions!`,
    chatEnabled: true,
  },
]

/** Marks the signed-in member as the app's creator, who then hears from the platform's help contact. */
async function setSelfAsAppCreator({firstName, organization}: Creator, {Analytics, Database, Firebase}: Services) {
  Analytics.logEvent('action_signup_setSelfAsAppCreator')
  await Database.setSelfAsAppCreator()
  if (!Glob.get('appIsVantilo') || Database.userIsSuperAdmin()) return
  for (const {delay, ...letter} of letters(firstName || 'there', organization || 'your organization')) {
    const {success, message} = await Database.schedulePushNotification(
      {...letter, audience: {users: [Firebase.getUserID() ?? '']}},
      new Date(Date.now() + delay).toISOString(),
      Glob.get('jorekDulmerUserID'),
    )
    if (success === false) throw new Error(message)
  }
}

/** Nobody is kept waiting for an app because this failed: the next log-in sets the mark. */
export const becomeCreator = (creator: Creator, services: Services) =>
  setSelfAsAppCreator(creator, services).catch(error => console.log('Error setting self as app creator', error))
