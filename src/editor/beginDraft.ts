import {Database} from '#/services/Database'
import {build} from '#build/build'
import {type Content, type Draft, emptyDraft} from './draft'

/** The type or template that the user has selected. Templates have content of their own. */
export type ScreenChoice = {type?: string; name?: string; icon?: string; templateContent?: Content | null}

/** The initial draft of a new screen. Null for the type "Other": users describe in a form which screen they want. */
export function beginDraft({type, name, icon, templateContent}: ScreenChoice): Draft | null {
  const {metadata, content} = emptyDraft
  const titledDraft = {
    metadata: {...metadata, portalType: type, icon, txtName: name},
    content: {...content, title: name},
  }
  if (templateContent) return {...titledDraft, content: {...content, ...templateContent, title: name}}
  switch (type) {
    case 'webNav':
      return {metadata: {...metadata, portalType: type, icon: 'web'}, content: {...content, url: build.webSearchURL}}
    // A custom screen, which is made of blocks.
    case 'dynamic':
      return {metadata: {...metadata, portalType: type, icon: 'academics'}, content: {...content, content: []}}
    case 'events':
      return {
        metadata: {...metadata, portalType: type, icon: 'calendar', txtName: 'Events'},
        content: {...content, title: 'Events'},
      }
    case 'pdfDocument':
      return titledDraft
    case 'activityFeedChatStyle':
    case 'activityFeedFeedStyle': {
      const isChat = type === 'activityFeedChatStyle'
      return {
        metadata: {
          ...titledDraft.metadata,
          portalType: 'activityFeed',
          // A new group chat is visible only to its members and the people who manage it. Its settings can change that.
          ...(isChat && {restrictedToFeedSubscribers: true}),
        },
        content: {
          ...titledDraft.content,
          backgroundColor: '#f4f2ee',
          feedType: isChat ? 'chat' : 'feed',
          activityFeed: Database.generateUniqueID(),
        },
      }
    }
    default:
      return null
  }
}
