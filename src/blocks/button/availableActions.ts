/*
 * Keeps the names, help texts and conditions of the button actions in one list, in the order in
 * which the dropdown shows them. The editor gets its options from a filtered copy, while help
 * texts are looked up in the full list.
 */
import type {ButtonBlock} from '#/core/blocks'
import type {GlobalConfig} from '#/core/records'

/**
 * `requiredSetting` names a setting that must be truthy for the action to be offered, and actions
 * without it are offered in every app. While there is no config, chats and the app switcher are
 * left out, so seven of the nine actions remain.
 */
type ActionType = {key: ButtonBlock['type']; name: string; helpText: string; requiredSetting?: keyof GlobalConfig}

/** The actions that the button editor offers. */
const allActions: ActionType[] = [
  {
    key: 'button_web',
    name: 'Web Link',
    helpText: 'Pressing this button will open a specified web page within your app.',
  },
  {
    key: 'button_nav',
    name: 'Navigate to Screen',
    helpText: 'Pressing this button will navigate the user to a specified portal.',
  },
  {
    key: 'button_call',
    name: 'Call',
    helpText: 'Pressing this button will let the user call a specified phone number.',
  },
  {
    key: 'button_email',
    name: 'Email',
    helpText: 'Pressing this button will let the user email a specified email address.',
  },
  {
    key: 'button_sms',
    name: 'SMS',
    helpText: 'Pressing this button will start composing a text message to a specified recipient.',
  },
  {
    key: 'button_chat',
    name: 'Instant Chat',
    helpText: 'Pressing this button will start an instant chat with a specified user.',
    requiredSetting: 'chatEnabled',
  },
  {
    key: 'button_app_switcher',
    name: 'App Switcher (Advanced)',
    helpText: 'Pressing this button will let a user switch to a different app in the Vantilo ecosystem.',
    requiredSetting: 'advancedComponentsEnabled',
  },
  {
    key: 'button_share_app',
    name: 'Share This App',
    helpText: 'Pressing this button will open the share dialog to let the user share this app.',
  },
  {
    key: 'button_pdf',
    name: 'PDF Document',
    helpText: 'Pressing this button will open a PDF document within your app.',
  },
]

/** The actions that can be selected in this app. Buttons that already have another action keep it. */
export const availableActions = (config?: GlobalConfig | null) =>
  allActions
    .filter(({requiredSetting}) => !requiredSetting || config?.[requiredSetting])
    .map(({key, name}) => ({value: key, text: name}))

/**
 * Ignores the settings on purpose of lookup: a chat button keeps its help text even where chats
 * are turned off and can't be selected.
 */
export const helpTextOf = (type: ButtonBlock['type']) => allActions.find(({key}) => key === type)?.helpText
