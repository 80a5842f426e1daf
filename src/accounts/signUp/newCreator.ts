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

const tellWhy = (error: unknown) => {
  console.log('Error setting self as app creator', error)
  return false
}

/** Gives the app to the signed-in member, and tells whether it is theirs. A failure stops nobody: the next log-in tries again. */
export function setSelfAsAppCreator({Analytics, Database}: Services) {
  Analytics.logEvent('action_signup_setSelfAsAppCreator')
  return Database.setSelfAsAppCreator().then(() => true, tellWhy)
}

/** In the product's own build new creators hear from its makers. */
export async function scheduleLetters({firstName, organization}: Creator, {Database, Firebase}: Services) {
  if (!Glob.get('appIsVantilo') || Database.userIsSuperAdmin()) return
  try {
    for (const {delay, ...letter} of letters(firstName || 'there', organization || 'your organization')) {
      const {success, message} = await Database.schedulePushNotification(
        {...letter, audience: {users: [Firebase.getUserID() ?? '']}},
        new Date(Date.now() + delay).toISOString(),
        Glob.get('jorekDulmerUserID'),
        undefined,
        null,
      )
      if (success === false) throw new Error(message)
    }
  } catch (error) {
    tellWhy(error)
  }
}
