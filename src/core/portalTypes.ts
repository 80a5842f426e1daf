import {build} from '#build/build'
import {iconIDs} from './icons'

type PortalType = {
  portalTypeName: string
  portalTypeNameVerb?: string
  portalTypeIcon: string
  portalTypeExplanation?: string
}

const webPage: PortalType = {
  portalTypeName: 'Web Page',
  portalTypeNameVerb: 'Link Web Page',
  portalTypeIcon: 'web',
  portalTypeExplanation:
    'You can select any web link and this screen will display it seamlessly as part of your app.\n\nMagical? Definitely ✨',
}

/** Screen types by their stored key (`portalType`). */
export const portalTypeDetailsTable: Record<string, PortalType> = {
  webNav: webPage,
  webStatic: webPage,
  native: {
    portalTypeName: 'Other',
    portalTypeIcon: 'smilingStar',
    portalTypeExplanation: 'Want something else?\n\nSelect this option to let us know what. The sky is the limit! 🚀',
  },
  dynamic: {
    portalTypeName: 'Custom',
    portalTypeNameVerb: 'Start from Scratch',
    portalTypeIcon: 'tapButton',
    portalTypeExplanation:
      'Start from scratch to make your own screen with our drag-and-drop editor—add text, images, buttons, and more. You can customize this flexible screen to include anything.',
  },
  events: {
    portalTypeName: 'Events',
    portalTypeNameVerb: 'Link Events Calendar',
    portalTypeIcon: 'calendar',
    portalTypeExplanation: 'You can integrate with any public Google Calendar to pull events into your app.',
  },
  dynamicForm: {
    portalTypeName: 'Form',
    portalTypeIcon: 'edit',
    portalTypeExplanation: `We built this special form screen for you.\n\nIf you would like this content updated, we would be happy to help!\n\nPlease reach out to a member of the Brevant Apps team for assistance.\n\nIf you're not sure who to contact, you can always reach us at ${build.supportEmail}.`,
  },
  form: {
    portalTypeName: 'Form',
    portalTypeNameVerb: 'Create Form',
    portalTypeIcon: 'edit',
    portalTypeExplanation: 'You can set up a custom form to collect information from your members.',
  },
  pdfDocument: {
    portalTypeName: 'PDF',
    portalTypeNameVerb: 'Upload PDF',
    portalTypeIcon: iconIDs['file-pdf'],
    portalTypeExplanation: 'Upload a PDF file that your members can view.',
  },
  activityFeed: {
    portalTypeName: 'Social',
    portalTypeIcon: iconIDs['message-text-outline'],
    portalTypeExplanation: 'This screen allows your members to post messages to a community feed or forum.',
  },
  activityFeedChatStyle: {
    portalTypeName: 'Group Chat',
    portalTypeNameVerb: 'Group Chat',
    portalTypeIcon: iconIDs['chat-outline'],
    portalTypeExplanation: 'This screen allows your members to chat with one another or discuss a specific topic.',
  },
  activityFeedFeedStyle: {
    portalTypeName: 'Activity Feed',
    portalTypeNameVerb: 'Activity Feed',
    portalTypeIcon: iconIDs['newspaper-variant-outline'],
    portalTypeExplanation:
      'This screen allows posting messages continuous feed. It could be used for updates, forums, discussions, and more.',
  },
  listWebNavs: {portalTypeName: 'List', portalTypeIcon: 'checklist'},
  listWebNavsSplit: {portalTypeName: 'Split List', portalTypeIcon: 'checklist'},
}

export function portalTypeToDetails(portalType?: string | null) {
  const row = Object.entries(portalTypeDetailsTable).find(([key]) => key === portalType)?.[1]
  const name = row?.portalTypeName ?? 'Unknown'
  return {
    name,
    nameVerb: row?.portalTypeNameVerb ?? name,
    icon: row?.portalTypeIcon ?? 'web',
    explanation: row?.portalTypeExplanation ?? '',
    /** Always null for these types. Only templates from the server have content. */
    templateContent: null,
  }
}
