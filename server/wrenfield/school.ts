import {scryptSync} from 'node:crypto'
import type {Child, ChildForm, Classroom, ClassroomPost, ConferenceReport, PartnerUser} from '#/core/partnerRecords'
import {type Records, read, readAll} from '../records.ts'
import {isSameEmail} from '../sameEmail.ts'
import {isSame, newSecret} from '../tokens.ts'
import {pictureURL} from './urls.ts'

/** A person with an account at the school service. The first role is the main one. */
export type Person = Required<PartnerUser> & {
  email?: string
  phoneNumber?: string
  photo?: string
}

/** `session_ids` are the school years in which the child attends the school. */
export type EnrolledChild = Child & {first_name: string; last_name: string; parent_ids: number[]; session_ids: number[]}
type Question = {title: string; type: string; staff_only?: boolean; options?: string[]}
export type StoredForm = Omit<ChildForm, 'formTemplate'> & {
  child_id: number
  formTemplate?: {name: string; widgets: Question[]}
  fields: Record<string, unknown>
}
export type Post = ClassroomPost & {child_ids: number[]}

export type Lesson = {
  id: number
  /** Id of the lesson set that this lesson belongs to. */
  set: number
  name: string
  type?: string
  picture?: string
  // The sections of the lesson's page: "What is it?", "Why do we do it?", "How to help at home?"
  whatIsIt: string[]
  whyDoWe: string[]
  atHome: string[]
  /** The HTML layout of the lesson's page, since teachers format their pages in different ways. */
  layout?: 'paragraphs' | 'plain'
}

type Announcement = {
  id: string
  title: string
  body: string
  /** The app in which this was written, if any. That app notifies its members itself. */
  saidBy?: string
}

type RecordTypes = {
  users: Person
  classrooms: Classroom
  children: EnrolledChild
  posts: Post
  forms: StoredForm
  reports: ConferenceReport
  lessons: Lesson
  announcements: Announcement
}
type RecordType = keyof RecordTypes

type StoredSchool = {
  name: string
  /** The id of the current school year. */
  session: number
  /** The password that all people of the demo school share, hashed. */
  lock: {salt: string; hash: string}
  /** Whether the school has invited the platform to read its data, and whether the platform has accepted. */
  platform?: 'invited' | 'accepted'
}

const schools = '/wrenfield/schools'

export type School = NonNullable<ReturnType<typeof schoolAt>>

/**
 * The data of one school. Each record is stored as JSON text, since the database can't store empty lists, or keys such
 * as "Child's Name.first". The URLs of images begin with `origin`.
 */
export function schoolAt(records: Records, id: number, origin = '') {
  const path = `${schools}/${id}`
  // Reads single fields, since a school's whole record is large.
  const field = <Field extends keyof StoredSchool>(field: Field) =>
    read<StoredSchool[Field]>(records, `${path}/${field}`)
  const name = field('name')
  if (!name) return null

  const withPictures = (key: string, value: unknown) => (isPicture(key, value) ? pictureURL(origin, value) : value)
  const parse = (text: string) => JSON.parse(text, withPictures)
  const all = <K extends RecordType>(kind: K): RecordTypes[K][] =>
    Object.values(readAll<string>(records, `${path}/${kind}`)).map(parse)

  return {
    id,
    name,
    session: field('session'),
    platform: field('platform'),
    all,
    one<K extends RecordType>(kind: K, id: number): RecordTypes[K] | undefined {
      const text = read<string>(records, `${path}/${kind}/${id}`)
      return text ? parse(text) : undefined
    },
    /** Updates some fields of a record, or creates it. */
    write<K extends RecordType>(kind: K, id: number | string, fields: Partial<RecordTypes[K]>) {
      const before = read<string>(records, `${path}/${kind}/${id}`)
      const entry = {...(before ? JSON.parse(before) : {id}), ...fields}
      records.update({[`${path}/${kind}/${id}`]: JSON.stringify(entry)})
    },
    setPlatformInvitation: (platform: StoredSchool['platform'] & string) =>
      records.update({[`${path}/platform`]: platform}),
    /** The person with this e-mail and password. */
    signIn(email: string, password: string) {
      const person = all('users').find(user => isSameEmail(user.email, email))
      // Refuse unknown people first, since checking a password is slow and blocks all other requests.
      const lock = person && field('lock')
      if (!lock) return
      return isSame(scryptSync(password, lock.salt, 32), Buffer.from(lock.hash, 'base64')) ? person : undefined
    },
  }
}

export const schoolIDs = (records: Records) => Object.keys(read<object>(records, schools) ?? {}).map(Number)

export const fullName = ({first_name, last_name}: {first_name?: string; last_name?: string}) =>
  [first_name, last_name].filter(Boolean).join(' ')

const isPicture = (key: string, value: unknown): value is string =>
  /^(profile_photo|photo|photo_url|large_photo_url|logo)$/.test(key) && typeof value === 'string' && value.includes('/')

/** Converts a new school to its stored form. */
export function asStored({
  password,
  ...school
}: {name: string; session: number; password: string; platform?: StoredSchool['platform']} & {
  [K in Exclude<RecordType, 'announcements'>]: RecordTypes[K][]
}) {
  const salt = newSecret()
  const asTexts = (entries: {id: number | string}[]) =>
    Object.fromEntries(entries.map(entry => [entry.id, JSON.stringify(entry)]))
  return {
    ...Object.fromEntries(
      Object.entries(school).map(([kind, value]) => [kind, Array.isArray(value) ? asTexts(value) : (value ?? null)]),
    ),
    lock: {salt, hash: scryptSync(password, salt, 32).toString('base64')},
  }
}
