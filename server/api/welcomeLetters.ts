import {platform} from '../../builds/settings.ts'
import {isMap, maybeTextIn} from './body.ts'
import type {Json} from './contract.ts'
import {memberOf, namesOf, type Signed} from './rights.ts'

type Letter = {body: (first: string, organization: string) => string; chatEnabled: boolean}

/** What the platform's help contact writes to new creators in their first month, by title. */
const letters: Record<string, Letter> = {
  'Want any help?': {
    body: (first, organization) =>
      `Hey ${first}, congrats on starting to make an app for ${organization}! 🎉\n  \nI'm Jorek, one of the creators of Vantilo. If you have any questions or want help with anything, reply to this message and I'd be happy to help.`,
    chatEnabled: true,
  },
  'Here are some tutorials': {
    body: first => `Hey ${first}, check out these tutorials to help you get started with your app.`,
    chatEnabled: false,
  },
  'Checking in': {
    body: (first, organization) =>
      `Hey ${first}, this is just an automated notification to check in. It's been 7 days since you started creating your app for ${organization}! 🎉  Reply to this message if you'd like help with anything.`,
    chatEnabled: true,
  },
  '14-day check-in': {
    body: (_, organization) =>
      `You started making an app for ${organization} 14 days ago! Time flies, huh? Let us know if you have any questions we can help with 🙂`,
    chatEnabled: true,
  },
  'Happy 1-month anniversary': {
    body: first =>
      `Hey ${first}! This is your last automated notification. You started making your Vantilo app 30 days ago, so we just wanted to say congrats 🎉  We won't bother you anymore with automated notifications, but reach out any time if you have questions!`,
    chatEnabled: true,
  },
}

const leadsToUs = (url = '') => URL.parse(url)?.origin === new URL(platform.webURL).origin

/** The letter that a member asks for, in the help contact's own words and to this member alone. */
export function welcomeLetter({records, caller}: Signed, appID: string, request: {[field: string]: Json}) {
  const title = maybeTextIn({body: request}, 'title') ?? ''
  const letter = Object.hasOwn(letters, title) ? letters[title] : undefined
  const {audience} = request
  const isToOneself = isMap(audience) && Array.isArray(audience.users) && audience.users.join() === caller.uid
  if (!letter || !isToOneself) return null

  const url = maybeTextIn({body: request}, 'url')
  return {
    databaseAppID: appID,
    appIsWithinVantilo: request.appIsWithinVantilo === true,
    title,
    body: letter.body(
      memberOf(records, appID, caller.uid)?.firstName || 'there',
      namesOf(records, appID).full || 'your organization',
    ),
    chatEnabled: letter.chatEnabled,
    ...(leadsToUs(url) && {url: url ?? null}),
    audience: {users: [caller.uid]},
  }
}
