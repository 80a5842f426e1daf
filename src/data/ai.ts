import {apiPostAuthenticated, apiText} from './cloud'

export const aiGenerateText = (prompt: string, systemPrompt: string | null = null) =>
  apiText('ai-general-respond-to-prompt', {prompt, systemPrompt})

/**
 * Generates a PNG image. The reply contains it as Base64. Rejects with an "AbortError" if the signal aborts the
 * request.
 */
export async function aiGenerateImage(prompt: string, size = '1024x1024', signal?: AbortSignal) {
  try {
    return await apiPostAuthenticated('ai-generate-image', {prompt, size}, {signal})
  } catch (error) {
    // An aborted request fails with a `NoResponseError`, like one whose connection broke.
    throw signal?.aborted ? new DOMException('The picture was called off.', 'AbortError') : error
  }
}

type AIMessage = {role: 'user' | 'assistant'; content: string}

export const generateScreenWithAI = (messages: AIMessage[]) => apiText('ai-generate-portal', {messages})
