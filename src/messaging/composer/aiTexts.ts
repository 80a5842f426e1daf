import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import type {EditedNotification} from './notification'

type Texts = Pick<EditedNotification, 'title' | 'body'>

const isAIEnabled = () => !Rex.getConfig()?.aiDisabled

/** Whether the AI writes the title, without being asked: it is missing, and the body is long enough for the AI. */
export const canGenerateTitle = ({title, body}: Texts) => isAIEnabled() && !title && (body ?? '').length > 20

/** Whether to offer that the AI writes the missing text from the title. */
export const canGenerateBody = ({title, body}: Texts) => isAIEnabled() && !body && (title ?? '').length > 4

/** How long to wait for the AI, in milliseconds. Meanwhile, the text's field is hidden, so users can't type there. */
const timeout = 20_000

async function generate(prompt: string, systemPrompt: string) {
  const timedOut = new Promise<never>((_, reject) => setTimeout(reject, timeout))
  const reply = await Promise.race([Database.aiGenerateText(prompt, systemPrompt), timedOut])
  return reply.replaceAll('"', '')
}

export async function generateTitle({body}: Texts) {
  const title = await generate(
    `Generate a short title (3-5 words) for the following body: ${body}`,
    'You are a helpful assistant that generates message titles for push notifications. You respond with the message title only.',
  )
  Analytics.logEvent('touch_sendPushNotification_writeMessageTitleWithAI', {body, title})
  return {title}
}

export async function generateBody({title}: Texts) {
  const body = await generate(
    `Generate a message body for the following title: ${title}`,
    'You are a helpful assistant that generates message bodies for push notifications. You respond with the message body only.',
  )
  Analytics.logEvent('touch_sendPushNotification_writeMessageBodyWithAI', {title, body})
  return {body}
}
