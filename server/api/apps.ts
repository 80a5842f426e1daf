import {platform} from '../../builds/settings.ts'
import {newSecret} from '../tokens.ts'
import {idIn, isMap, maybeIDIn, maybeMapIn, maybeTextIn, textIn} from './body.ts'
import {communityOf, defaultCommunity, type NewAccountType} from './communityTypes.ts'
import type {Endpoints, RequestWith, ServerContext} from './contract.ts'
import {firstScreens, type Organization} from './firstScreens.ts'
import {newApp} from './newApp.ts'
import {limitNewApps} from './rateLimits.ts'
import {screenRecords} from './screens.ts'
import {templatesFor} from './templates.ts'
import {readWebsite} from './website.ts'

type AppRequest = Organization & {
  communityType: string
  color?: string
  accountTypes: NewAccountType[]
  source?: string
  metaAppID?: string
}

// Limits for new apps. Creating one requires no account, so without these limits, anybody could keep the server busy
// with very long texts.
const maxTypes = 30
const maxNameLength = 200
const maxURLLength = 2000
const maxDescriptionLength = 5000

/**
 * Creates an app. Everybody can find its id in the directory, so the id doesn't prove who created it. `makerSecret`
 * proves that: only the reply to this request contains it.
 */
function makeApp({records}: Pick<ServerContext, 'records'>, request: AppRequest) {
  const {name, communityType, color, source = null, metaAppID} = request
  const appID = records.newKey()
  const makerSecret = newSecret()
  records.update({
    [`/appMakers/${appID}`]: {secret: makerSecret},
    [`/appsMetadata/${appID}`]: {name, communityType, public: false, locked: false},
    [`/apps/${appID}`]: newApp({
      ...request,
      color: color || platform.primaryColor || '#5b59d6',
      screens: firstScreens(records, request),
      config: {sourceDiscoveredVantilo: source},
    }),
    ...(metaAppID &&
      records.get(`/metaApps/${metaAppID}/appCreation/enabled`) === true && {
        [`/metaApps/${metaAppID}/apps/${appID}`]: true,
      }),
  })
  return {success: true, appID, makerSecret}
}

/** The account types that were chosen for a new app, or default ones. Without any, nobody could join it. */
function accountTypesIn({body}: RequestWith<'userAccountTypes'>) {
  const selected = (Array.isArray(body.userAccountTypes) ? body.userAccountTypes : []).slice(0, maxTypes).filter(isMap)
  const types = selected.map(type => ({
    key: idIn({body: type}, 'key'),
    title: textIn({body: type}, 'title').slice(0, maxNameLength),
    icon: maybeTextIn({body: type}, 'icon')?.slice(0, maxURLLength) ?? 'person',
  }))
  return types.length > 0 ? types : defaultCommunity.accountTypes
}

export const apps = {
  'create-new-app': {
    who: 'anybody',
    run(call) {
      limitNewApps(call)
      const source = maybeTextIn(call, 'source')?.slice(0, maxNameLength)
      const metadata = maybeMapIn(call, 'extraMetadata') ?? {}
      return makeApp(call, {
        name: textIn(call, 'name').trim().slice(0, maxNameLength),
        description: (maybeTextIn(call, 'description') ?? '').trim().slice(0, maxDescriptionLength),
        communityType: maybeIDIn(call, 'communityType') ?? defaultCommunity.communityType,
        color: maybeTextIn(call, 'color')?.slice(0, maxNameLength),
        accountTypes: accountTypesIn(call),
        website: maybeTextIn({body: metadata}, 'website')?.slice(0, maxURLLength),
        // The app sends this text if it hasn't asked how people found out about the platform.
        source: source === '[did not ask]' ? undefined : source,
        metaAppID: maybeIDIn(call, 'metaAppID'),
      })
    },
  },

  'create-new-app-from-website-url': {
    who: 'anybody',
    async run(call) {
      limitNewApps(call)
      const {url, ...site} = await readWebsite(textIn(call, 'website'))
      return () => makeApp(call, {...site, ...communityOf(site), website: url})
    },
  },

  'get-app-creation-loading-message-from-website-url': {
    who: 'anybody',
    async run(call) {
      const {name, pages} = await readWebsite(textIn(call, 'website'))
      const found = pages.length > 0 ? ` We found ${pages.map(({title}) => title).join(', ')}.` : ''
      return () => ({
        success: true,
        loadingMessage: `Hello, ${name}! We're reading your website and building your app.${found}`,
        stillLoadingMessage: 'Still at it: the last screens are on their way...',
        finishedMessage: `The app of ${name} is ready to look at. It's not public yet: join it to add content and publish it.`,
      })
    },
  },

  'get-app-creation-loading-message-from-description': {
    who: 'anybody',
    run(call) {
      const name = textIn(call, 'name')
      return {
        success: true,
        loadingMessage: `We're reading what you wrote and making the first screens for ${name}.`,
        finishedMessage: `${name} has its first screens. It's not public yet: join it to add content and publish it.`,
      }
    },
  },

  'get-template-portals': {
    who: 'anybody',
    run(call) {
      const templates = templatesFor(maybeTextIn(call, 'communityType') ?? '')
      return screenRecords(Object.fromEntries(templates.map((screen, n) => [`template${n}`, screen])))
    },
  },

  'get-total-apps-created': {
    who: 'anybody',
    get: true,
    run: ({records}) => Object.keys(records.get('/appsMetadata') ?? {}).length,
  },

  'get-api-version': {who: 'anybody', get: true, text: true, run: () => platform.version},
} satisfies Endpoints
