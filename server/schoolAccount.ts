import type {World} from './api/contract.ts'
import {agree, openQuestion, withdrawQuestion} from './api/partner/ownAccount.ts'
import {html} from './html.ts'
import type {Reply, Request} from './http.ts'
import {page} from './page.ts'
import {fullName, schoolAt} from './wrenfield/school.ts'

/** Where people let their school's account open their own, by a mailed link. Programs that look at mails only open it. */
export const schoolAccount =
  (world: World) =>
  async ({method, query, body}: Request): Promise<Reply> => {
    const number = new URLSearchParams((await body()).toString()).get('number')?.trim()
    const question = openQuestion(world, query)
    if (!question)
      return page('This link no longer works', html`<p>Sign in to the app again to get a new one.</p>`, 400)
    const school = schoolAt(world.records, question.schoolID)
    const person = school?.one('users', question.personID)
    if (!school || !person) return page('This person has left the school', html``, 400)
    if (method !== 'POST') return ask(question.email, school.name, fullName(person))
    if (number !== question.number) {
      withdrawQuestion(world, question)
      return page('The app has shown another number', html`<p>Sign in to the app again to get a new link.</p>`, 400)
    }
    world.records.inOneStep(() => agree(world, question, person))
    return page('Thank you', html`<p>Now sign in to the app with your school’s account again.</p>`)
  }

const ask = (email: string, school: string, person: string) =>
  page(
    'Was it you who signed in?',
    html`<p>Whoever signs in with the account that ${school} has for ${person} gets into yours, ${email}, and all apps that you are in. Agree only if that was you.</p>
    <form method="post">
      <label>The number that the app has shown you <input name="number" inputmode="numeric" autocomplete="off" required></label>
      <button>Yes, it was me</button>
    </form>`,
  )
