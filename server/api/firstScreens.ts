import type {Records} from '../records.ts'
import {contactButtonsFrom, customScreen, heading, type Screen, text} from './screens.ts'

/** The details of an organisation that are known when its app is created. */
export type Organization = {
  name: string
  description: string
  website?: string
  email?: string
  phone?: string
  pages?: {title: string; url: string}[]
}

/**
 * The first screens of a new app: those that its description asks for, links to pages of its website, and three that
 * every app can use.
 */
export function firstScreens(records: Records, organization: Organization): Record<string, Screen> {
  const requestedScreens =
    /\bscreens? (?:for|like|such as|about|called)\s+([^.!?\n]+)/i.exec(organization.description)?.[1] ?? ''
  const names = requestedScreens
    .split(/,|&|\band\b/)
    .map(name => name.replace(/^\s*(an?|the|our)\s/i, '').trim())
    .filter(name => name && name.length <= 40)
  const screens = [
    screenFor(records, 'About Us', organization),
    ...names.slice(0, 5).map(name => screenFor(records, name, organization)),
    ...(organization.pages ?? []).map(({title, url}) => linkTo(title, url)),
    screenFor(records, 'Contact Us', organization),
    screenFor(records, 'Community Board', organization),
  ]
  // If several screens have the same name, only the first one stays.
  const byName = Map.groupBy(screens, screen => screen.txtName.toLowerCase())
  return Object.fromEntries([...byName.values()].flatMap(([screen]) => (screen ? [[records.newKey(), screen]] : [])))
}

const linkTo = (title: string, url: string): Screen => ({
  txtName: title,
  icon: 'web',
  portalType: 'webNav',
  content: {url},
})

function screenFor(records: Records, name: string, organization: Organization): Screen {
  const txtName = name.charAt(0).toUpperCase() + name.slice(1)
  if (/\babout\b/i.test(name))
    return customScreen(txtName, 'home', [heading(organization.name), ...paragraphs(organization)])
  if (/\bcontact\b/i.test(name))
    return customScreen(txtName, 'email', [heading('Get in touch'), ...contactButtons(organization)])
  if (/\b(board|feed|forum|social|updates|community|chat)\b/i.test(name) && !/directory/i.test(name)) {
    const feedType = /chat/i.test(name) ? 'chat' : 'feed'
    return {
      txtName,
      icon: 'suggestions',
      portalType: 'activityFeed',
      content: {activityFeed: records.newKey(), feedType},
    }
  }
  return customScreen(txtName, iconFor(name), [heading(txtName), ...unfinished('Add text, pictures and buttons here.')])
}

/** Texts for an unfinished screen. Only its editors see the placeholder. */
const unfinished = (placeholder: string) => [text('There is nothing here yet.'), text('', {placeholder})]

const icons: [RegExp, string][] = [
  [/event|calendar|date/i, 'calendar'],
  [/schedule|hours|times?\b/i, 'clock'],
  [/tournament|match|league|race|result/i, 'trophy'],
  [/night|meeting|practice|training|rehearsal|class/i, 'schedule'],
  [/\b(tea|coffee|caf[eé])\b/i, 'coffee'],
  [/menu|lunch|food|dining/i, 'dining'],
  [/directory|members|people|staff|team/i, 'people'],
  [/news|letter/i, 'news'],
  [/photo|gallery/i, 'photos'],
  [/map|place|direction/i, 'map'],
  [/donat|pay|price|fee/i, 'money'],
]
const iconFor = (name: string) => icons.find(([words]) => words.test(name))?.[1] ?? 'checklist'

/** The sentences about the organisation, without those about its app. */
function paragraphs({name, description}: Organization) {
  const sentences = description.split(/(?<=[.!?])\s+/)
  const story = sentences.filter(sentence => !/\bscreens?\b|\bthis app\b|@/i.test(sentence)).join(' ')
  return [text(story || description || `Welcome to ${name}.`)]
}

function contactButtons({description, email = '', phone = '', website}: Organization) {
  const url = website && (website.includes('://') ? website : `https://${website}`)
  const buttons = contactButtonsFrom([email, phone, url, description].filter(Boolean).join(' '))
  return buttons.length > 0 ? buttons : unfinished('Add an address, a number or a link here.')
}
