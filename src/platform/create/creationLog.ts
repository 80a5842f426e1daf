import {platformOS} from '#/device/platform'
import {build} from '#build/build'
import {didNotAsk, type NewApp} from './newApp'

const brandingAnswers = {
  yes: 'Yes, my app and logo need to be listed on the iOS and Android app stores',
  no: "No, my app doesn't need to have its own app store listing as long as it solves my problem",
  [didNotAsk]: didNotAsk,
}

const {id, fieldIDs} = build.appCreationLogForm

/** The form in which the platform records every new app, with its creator's answers. */
export const appCreationLogForm = {
  id,
  questions: [
    'App Database ID',
    'App Name',
    'App Type',
    'App Description',
    'Main color',
    'Source',
    'Why want an app?',
    'Need custom branding?',
    'Website',
    'Platform',
  ].map((text, n) => ({text, fieldID: fieldIDs[n]})),
}

/** The answers in the order of the form's questions. */
export const creationLog = (appID: string, app: NewApp, communityType: string, primaryColor: string) => [
  appID,
  app.name.trim(),
  communityType,
  app.description.trim(),
  app.color || primaryColor,
  app.source,
  didNotAsk,
  brandingAnswers[app.branding ?? didNotAsk],
  app.website,
  platformOS,
]
