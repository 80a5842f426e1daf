import type {ButtonBlock} from '#/core/blocks'

type TargetField = {
  name: 'url' | 'portal' | 'number' | 'email' | 'recipient' | 'appID'
  /** The error message if the field is empty. */
  missingText: string
}

/** The field that holds a button's target, by type. Null for sharing the app, which needs no target. */
export const buttonTargets: Record<ButtonBlock['type'], TargetField | null> = {
  button_web: {name: 'url', missingText: "This button isn't linked to a website."},
  button_nav: {name: 'portal', missingText: "This button isn't linked to anything."},
  button_call: {name: 'number', missingText: "This button isn't connected to a phone number."},
  button_email: {name: 'email', missingText: "This button isn't connected to an email address."},
  button_sms: {name: 'recipient', missingText: 'This button has no SMS recipient specified.'},
  button_chat: {name: 'recipient', missingText: "This chat button isn't linked to anyone."},
  button_app_switcher: {name: 'appID', missingText: "This button isn't linked to another app."},
  button_share_app: null,
  button_pdf: {name: 'url', missingText: "This button isn't linked to a PDF document."},
}
