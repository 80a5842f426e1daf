import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import type {Notification} from './notification'

type Texts = Pick<Notification, 'title' | 'body'>

const isOffered = () => !Rex.getConfig()?.aiDisabled

/** The AI writes a missing title automatically, once there is enough text. */
export const lacksTitle = ({title, body}: Texts) => isOffered() && !title && (body ?? '').length > 20

/** The AI writes a missing text only on request. */
export const mayDraftBody = ({title, body}: Texts) => isOffered() && !body && (title ?? '').length > 4

/** Maximum time for which the field is hidden while the AI writes, in milliseconds. */
const timeout = 20_000

async function ask(prompt: string, systemPrompt: string) {
  const timedOut = new Promise<never>((_, reject) => setTimeout(reject, timeout))
  const reply = await Promise.race([Database.aiGenerateText(prompt, systemPrompt), timedOut])
  return reply.replaceAll('"', '')
}

export async function draftTitle({body}: Texts) {
  const title = await ask(
    `Generate a short title (3-5 words) for the following body: ${body}`,
    'You are a helpful assistant that generates message titles for push notifications. You respond with the message title only.',
  )
  Analytics.logEvent('touch_sendPushNotification_writeMessageTitleWithAI', {body, title})
  return {title}
}

export async function draftBody({title}: Texts) {
  const body = await ask(
    `Generate a message body for the following title: ${title}`,
    'You are a helpful assistant that generates message bodies for push notifications. You respond with the message body only.',
  )
  Analytics.logEvent('touch_sendPushNotification_writeMessageBodyWithAI', {title, body})
  return {body}
}
