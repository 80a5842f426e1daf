import type {OutboxMessage} from './api/contract.ts'
import type {Tree} from './database/tree.ts'
import {localLink} from './examplePage.ts'
import {html} from './html.ts'
import type {Reply} from './http.ts'
import {page} from './page.ts'
import type {Json} from './records.ts'

type StoredMessage = OutboxMessage & {at: string}

const maxMessages = 1000
const kindLabels = {email: 'E-mail', push: 'Push', text: 'Text message', call: 'Call', form: 'Form'}

/** Stores everything that hosted services would really send, and the answers that the app sends to Google Forms. */
export class Outbox {
  readonly #records: Tree
  /** Oldest first. */
  readonly #keys: string[]

  constructor(records: Tree) {
    this.#records = records
    this.#keys = Object.keys(records.get('outbox') ?? {})
  }

  /**
   * Stores a message. Its recipient and subject contain what users have entered, which must not add recipients or
   * e-mail headers. So the recipient ends at the first separator, and the subject contains no control characters.
   */
  send(message: OutboxMessage): void {
    const [to = ''] = message.to.split(/[\p{Cc},;]/u)
    const subject = message.kind === 'email' && {subject: message.subject.replace(/\p{Cc}+/gu, ' ')}
    const stored = {...message, to: to.trim(), ...subject, at: new Date().toISOString()}
    const key = this.#records.newKey()
    this.#keys.push(key)
    const oldKeys = this.#keys.splice(0, this.#keys.length - maxMessages)
    this.#records.update({
      [`outbox/${key}`]: stored as Json,
      ...Object.fromEntries(oldKeys.map(key => [`outbox/${key}`, null])),
    })
  }

  /** Newest first. */
  list(): StoredMessage[] {
    return Object.values(this.#records.get('outbox') ?? {}).reverse() as StoredMessage[]
  }

  page(): Reply {
    const messages = this.list().map(
      message => html`<article>
        <header><b>${kindLabels[message.kind]}</b> to ${message.to} <time>${timeOf(message)}</time></header>
        ${titleOf(message)}
        <p>${textOf(message)}</p>
        ${'link' in message && message.link && html`<a href="${localLink(message.link)}">${message.link}</a>`}
      </article>`,
    )
    return page('Outbox', html`${messages.length > 0 ? messages : html`<p>Nothing has been sent yet.</p>`}`)
  }
}

/** In the time zone of this machine, where the page is read. */
const timeOf = ({at}: StoredMessage) => new Date(at).toLocaleString('en-US', {dateStyle: 'medium', timeStyle: 'short'})

function textOf(message: OutboxMessage): string {
  if (message.kind === 'form') return message.answers.map(({field, answer}) => `${field}: ${answer}`).join('\n')
  return message.kind === 'push' ? message.body : message.text
}

function titleOf(message: OutboxMessage) {
  const title = message.kind === 'email' ? message.subject : message.kind === 'push' ? message.title : ''
  return title && html`<h2>${title}</h2>`
}
