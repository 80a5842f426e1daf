import type {ButtonBlock} from '#/core/blocks'

type Target = {
  field: 'url' | 'portal' | 'number' | 'email' | 'recipient' | 'appID'
  /** Shown if the field is empty. */
  missing: string
}

/** The field that holds a button's target, by type. Sharing the app needs none. */
export const buttonTargets: Record<ButtonBlock['type'], Target | null> = {
  button_web: {field: 'url', missing: "This button isn't linked to a website."},
  button_nav: {field: 'portal', missing: "This button isn't linked to anything."},
  button_call: {field: 'number', missing: "This button isn't connected to a phone number."},
  button_email: {field: 'email', missing: "This button isn't connected to an email address."},
  button_sms: {field: 'recipient', missing: 'This button has no SMS recipient specified.'},
  button_chat: {field: 'recipient', missing: "This chat button isn't linked to anyone."},
  button_app_switcher: {field: 'appID', missing: "This button isn't linked to another app."},
  button_share_app: null,
  button_pdf: {field: 'url', missing: "This button isn't linked to a PDF document."},
}
