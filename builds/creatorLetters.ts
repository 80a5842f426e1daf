const hour = 3_600_000
const day = 24 * hour

type Letter = {
  /** Time after the creation of the app, in milliseconds. */
  delay: number
  /** Also identifies the message when the app asks the API to schedule it, so don't change it. */
  title: string
  body: (firstName: string, organization: string) => string
  /** Whether the recipient can reply. */
  chatEnabled: boolean
  /** The message has a link to the tutorials (`tutorialsURL` in `settings.ts`). */
  leadsToTutorials?: true
}

/**
 * Automated messages to new creators, during their first month. Their sender is the staff member who answers creators'
 * questions (`helpContactUserID` in `settings.ts`).
 */
export const creatorLetters: Letter[] = [
  {
    delay: hour,
    title: 'Want any help?',
    body: (first, organization) =>
      `Hey ${first}, congrats on starting to make an app for ${organization}! 🎉\n  \nI'm Jorek, one of the creators of Vantilo. If you have any questions or want help with anything, reply to this message and I'd be happy to help.`,
    chatEnabled: true,
  },
  {
    delay: day,
    title: 'Here are some tutorials',
    body: first => `Hey ${first}, check out these tutorials to help you get started with your app.`,
    chatEnabled: false,
    leadsToTutorials: true,
  },
  {
    delay: 7 * day,
    title: 'Checking in',
    body: (first, organization) =>
      `Hey ${first}, this is just an automated notification to check in. It's been 7 days since you started creating your app for ${organization}! 🎉  Reply to this message if you'd like help with anything.`,
    chatEnabled: true,
  },
  {
    delay: 14 * day,
    title: '14-day check-in',
    body: (_, organization) =>
      `You started making an app for ${organization} 14 days ago! Time flies, huh? Let us know if you have any questions we can help with 🙂`,
    chatEnabled: true,
  },
  {
    delay: 30 * day,
    title: 'Happy 1-month anniversary',
    body: first =>
      `Hey ${first}! This is your last automated notification. You started making your Vantilo app 30 days ago, so we just wanted to say congrats 🎉  We won't bother you anymore with automated notifications, but reach out any time if you have questions!`,
    chatEnabled: true,
  },
]
