// Records of the connected school service, as it sends them: any field except `id` may be missing.

export type Child = {
  id: number
  first_name?: string
  last_name?: string
  /** "YYYY-MM-DD", like `first_day` and `last_day`. */
  birth_date?: string
  gender?: string
  profile_photo?: string
  classroom_ids?: number[]
  parent_ids?: number[]
  program?: string
  grade?: string
  student_id?: string
  hours_string?: string
  ethnicity?: string[]
  household_income?: string
  dominant_language?: string
  allergies?: string
  first_day?: string
  last_day?: string
  exit_reason?: string
  exit_notes?: string
  notes?: string
}

export type PartnerUser = {id: number; first_name?: string; last_name?: string; roles?: string[]}

export type Classroom = {id: number; name?: string; level?: string; lesson_set_id?: number}

export type ClassroomPost = {
  id: number
  date?: string
  /** Refers to people and lessons by tokens: [user_1], [child_2], [lesson_3]. */
  normalized_text?: string
  html?: string
  author?: string
  author_id?: number
  classroom_id?: number
  photo_url?: string
  large_photo_url?: string
  /** Nobody at the school has tagged the children in the photo yet. */
  staff_unprocessed?: boolean
  private?: boolean
}

export type ChildForm = {
  id: number
  created_at?: string
  state?: string
  formTemplate?: {name?: string; widgets?: {title?: string; type?: string; staff_only?: boolean}[]}
  /** Answers by the question's title. */
  fields?: Record<string, unknown>
  formLink?: string
}

export type ReportLesson = {id: number; name?: string; proficiency?: number; proficiency_name?: string}
/** Nested to any depth. */
export type LessonGroup = {name?: string; lessons?: ReportLesson[]; children?: LessonGroup[]}

export type ReportPart = {
  type?: string
  title?: string
  label?: string
  text?: string
  columns?: string[]
  skills?: string[]
  width?: string | number
  pull_right?: boolean
  values?: string[]
  descriptions?: string[]
  data?: {
    value?: string | number
    logo?: string
    photo?: string
    caption?: string
    scores?: (string | number | null)[][]
    groups?: (LessonGroup & {id: number; description?: string})[]
    notes?: Record<string, string>
  }
}

export type ConferenceReport = {
  id: number
  name?: string
  created_at?: string
  child_id?: number
  reportLink?: string
  data?: ReportPart[]
}

/** An event in a child's care log, such as a meal or the start of a nap. */
export type CareLogEvent = {
  id: number
  event_type?: string
  value?: string
  value2?: string
  text?: string
  time?: string
  created_by_name?: string
}
