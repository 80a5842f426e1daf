/*
 * Answers requests below the school site's path in two ways. Two staff forms can be opened by
 * anyone, and posting one carries the email and password along, so no session is kept. Pages about
 * a child need a key in the URL instead, signed for one parent. Both ways start from the school
 * named in the path and end in a page or a 404.
 */
import {platform} from '../../builds/settings.ts'
import type {ServerContext} from '../api/contract.ts'
import {limitGuesses} from '../api/rateLimits.ts'
import {html, type Markup} from '../html.ts'
import {HTTPError, type Reply, type Request, readForm} from '../http.ts'
import {page} from '../page.ts'
import {RefusedError} from '../records.ts'
import {isSameEmail} from '../sameEmail.ts'
import {careLog} from './careLog.ts'
import {formPage, receiveForm} from './formPage.ts'
import {parentIDFromKey} from './pageKeys.ts'
import {reportPage} from './reportPage.ts'
import {type EnrolledChild, fullName, type School, schoolAt} from './school.ts'
import {wrenfieldSitePath} from './urls.ts'

/** The pages of the school service's site that the app links to. */
export const wrenfieldSite =
  ({records, now}: Pick<ServerContext, 'records' | 'now'>) =>
  async (request: Request): Promise<Reply> => {
    const path = request.path.slice(wrenfieldSitePath.length)
    // For "s/12/children/7/days/2024-05-01", `schoolID` is "12" and `rest` is
    // "children/7/days/2024-05-01". At most 15 digits keep the id below 2^53, where `Number` is
    // still exact.
    const [, schoolID, rest = ''] = /^s\/(\d{1,15})\/([\w/-]+)$/.exec(path) ?? []
    const school = schoolID && schoolAt(records, Number(schoolID), request.origin)
    if (!school) throw new HTTPError(404, 'Nothing is here.')

    if (rest === 'users/new' || rest === 'announcements/new') {
      const task = rest === 'users/new' ? invitation(school) : announcement(school, () => records.newKey())
      if (request.method !== 'POST') return taskForm(school, task)
      const form = await readForm(request)
      return runAsAdmin(school, task, form, {now, records, ip: request.ip})
    }

    const [, childID, kind, id = ''] = /^children\/(\d+)\/(forms|reports|days)\/([\d-]+)$/.exec(rest) ?? []
    const parentID = parentIDFromKey(records, path, request.query.get('key'))
    const child = school.one('children', Number(childID))
    // The key is bound to the exact path, so the key of one day doesn't open another. The parent
    // must also be in the child's current `parent_ids`, so a URL signed earlier stops working once
    // the parent is removed there.
    if (!parentID || !child?.parent_ids.includes(parentID)) {
      const toDo = html`<p>Go back to the app and open it again from there.</p>`
      return page('This page has closed', toDo, 403, {isEmbeddable: true})
    }
    if (kind === 'days') return dayPage(school, child, id, now())
    // A missing report falls through to the 404 below, since `kind` isn't "forms" then.
    const report = kind === 'reports' && school.one('reports', Number(id))
    if (report) return reportPage(report)
    const form = kind === 'forms' && school.one('forms', Number(id))
    if (!form) throw new HTTPError(404, 'Nothing is here.')
    if (request.method !== 'POST') return formPage(form)
    return receiveForm(school, form, await readForm(request))
  }

function dayPage(school: School, child: EnrolledChild, day: string, now: Date): Reply {
  const rows = careLog(school, child, day, now).map(({time = '', event_type = '', value, value2, text}) => {
    // `careLog` read "08:10" in this process's time zone and returned it in UTC. The same zone
    // turns it back into "8:10 AM".
    const clock = new Date(time).toLocaleTimeString('en-US', {hour: 'numeric', minute: '2-digit'})
    // "Small" and "pasta" become "Small, pasta". Missing and empty values are dropped, so they
    // leave no stray comma.
    const details = [value, value2, text].filter(Boolean).join(', ')
    const cells = [event_type.replaceAll('_', ' '), details]
    return html`<tr><td style="white-space: nowrap">${clock}</td>${cells.map(cell => html`<td>${cell}</td>`)}</tr>`
  })
  // Without "T00:00" the day would be parsed as midnight UTC, which is still the day before in
  // zones west of it.
  const date = new Date(`${day}T00:00`).toLocaleDateString('en-US', {dateStyle: 'long'})
  const title = `${fullName(child)}, ${date}`
  const main = rows.length > 0 ? html`<table>${rows}</table>` : html`<p>Nothing was written down.</p>`
  return page(title, main, 200, {isEmbeddable: true})
}

/** An action that requires the login of one of the school's admins. */
type Task = {title: string; fields: Markup; button: string; run(form: URLSearchParams): string}

const invitation = (school: School): Task => ({
  title: 'Invite somebody to the staff',
  fields: html`<input type="email" name="invited" placeholder="Whom to invite" aria-label="Whom to invite" required>`,
  button: 'Invite',
  // Only the platform's address changes stored data. A state that is already "invited" or
  // "accepted" stays, so inviting again doesn't undo an acceptance.
  run(form) {
    const invited = form.get('invited')?.trim() ?? ''
    // An app can be connected to the school only after the school has invited the platform's own address.
    if (isSameEmail(platform.supportEmail, invited) && !school.platform) school.setPlatformInvitation('invited')
    return `${invited} has been invited.`
  },
})

/**
 * Takes `newKey` as a function, since the task is also built just to show its form. A key is made
 * only when the task runs.
 */
const announcement = (school: School, newKey: () => string): Task => ({
  title: 'Announce something to the whole school',
  fields: html`<input name="title" placeholder="Title" aria-label="Title" maxlength="200" required>
    <input name="body" placeholder="Message" aria-label="Message" maxlength="2000">`,
  button: 'Announce',
  run(form) {
    school.write('announcements', newKey(), {title: form.get('title')?.trim() || 'News', body: form.get('body') ?? ''})
    return 'The school has been told.'
  },
})

/**
 * The form has no `action`, so it is posted to its own URL, where the same task is chosen again.
 * `runAsAdmin` reads "email" and "password", so a task's own fields need other names.
 */
const taskForm = (school: School, {title, fields, button}: Task) =>
  page(
    title,
    html`<p>${school.name}</p>
    <form method="post">
      <input type="email" name="email" placeholder="Your email" aria-label="Your email" autocomplete="username" required>
      <input type="password" name="password" placeholder="Your password" aria-label="Your password" autocomplete="current-password" required>
      ${fields}
      <button>${button}</button>
    </form>`,
  )

function runAsAdmin(
  school: School,
  task: Task,
  form: URLSearchParams,
  client: Pick<ServerContext, 'now' | 'records'> & {ip: string},
) {
  const email = form.get('email')?.trim() ?? ''
  const password = form.get('password') ?? ''
  try {
    // Lower case gives all spellings of an email the same key for the limit.
    const person = limitGuesses(client, `wrenfield ${email.toLowerCase()}`, password, () =>
      school.signIn(email, password),
    )
    // An unknown email, a wrong password and a person without the role all get this same message.
    if (!person?.roles.includes('admin')) throw new RefusedError('Only an admin of this school can do that.')
    return page('Done', html`<p>${task.run(form)}</p>`)
  } catch (error) {
    if (!(error instanceof RefusedError)) throw error
    return page('That didn’t work', html`<p>${error.message}</p>`, 403)
  }
}
