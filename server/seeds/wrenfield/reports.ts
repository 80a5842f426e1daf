/*
 * Puts together conference reports for two children, each as a list of typed blocks in the order
 * of the page. Small helpers make the blocks that recur, and the long reports are written out to
 * cover nested lesson groups, absent values and an unknown block type. At the end, a table links
 * each list of blocks to a child and an age in days, from which the final records are made.
 */
import type {ConferenceReport} from '#/core/partnerRecords'
import {daysAgo, iso} from '../time.ts'

/**
 * `data` can be absent in a report, so that case has to be removed before the type of one block
 * can be picked.
 */
type Part = NonNullable<ConferenceReport['data']>[number]

/**
 * The position is the proficiency, from 0 for "Not yet" to 5 for "Teaches others". A new name in
 * the middle would relabel the lessons above it.
 */
const proficiencyNames = ['Not yet', 'Introduced', 'Practicing', 'Improving', 'Mastered', 'Teaches others']
/**
 * Number and name are stored side by side, and looking the name up here keeps them in step: 3
 * gives "Improving". A number outside 0 to 5 would leave `proficiency_name` undefined.
 */
const lesson = (id: number, name: string, proficiency: number) => ({
  id,
  name,
  proficiency,
  proficiency_name: proficiencyNames[proficiency],
})

/**
 * Returns two blocks, so callers have to spread the result into their own list.
 */
const banner = (title: string): Part[] => [
  {type: 'SchoolBanner', data: {logo: 'school/otter.png'}, width: '30%'},
  {type: 'ReportTitle', title},
]

/**
 * Values and descriptions belong together by position: "2" means "Mostly alone". The scores in
 * Jonah's skills table also include 0 and null, which have no entry here.
 */
const legend: Part = {
  type: 'Key',
  values: ['1', '2', '3'],
  descriptions: ['With help', 'Mostly alone', 'Alone, and happily'],
}

/** A report with every type of block, except some that look like `ChildName`: a label and a value. */
const jonah: Part[] = [
  ...banner('Fall Conference'),
  {type: 'ProfilePhoto', data: {logo: 'people/jonah.png'}},
  {type: 'ChildName', label: 'Name', data: {value: 'Jonah Whitfield'}},
  {type: 'ChildAge', title: 'Age', data: {value: '4 years'}},
  {type: 'Classroom', label: 'Classroom', data: {value: 'Minnows'}},
  {type: 'Author', label: 'Written by', data: {value: 'Hana Sato'}},
  {type: 'ChildGrade', label: 'Grade', data: {}},
  {type: 'AttendanceCount', label: 'Days absent', data: {value: 3}},
  {type: 'AttendanceCount', label: 'Days late', data: {}},
  {type: 'Divider'},
  {type: 'Heading', title: 'How Jonah works'},
  {
    type: 'Text',
    text: 'He watches for a long time and then does it in one go. When he is stuck he hums. Please don’t help too early: the humming is the work.',
  },
  {
    type: 'SkillsTable',
    title: 'Everyday skills',
    columns: ['Fall', 'Spring'],
    skills: ['Puts on his own boots', 'Waits for a turn', 'Asks for help in words'],
    data: {
      scores: [
        [2, 3],
        [1, 0],
        [2, null],
      ],
    },
  },
  legend,
  {
    type: 'LessonListWithProficiencies',
    data: {
      groups: [
        {
          id: 1,
          name: 'Practical Life',
          description: 'Looking after oneself, others and the room',
          children: [
            {
              name: 'Water',
              lessons: [lesson(3001, 'Pouring Water', 5), lesson(3004, 'Washing a Table', 3)],
              children: [
                {
                  name: 'Outside',
                  lessons: [],
                  children: [{name: 'At the creek', lessons: [lesson(3005, 'Walking on the Line', 1)]}],
                },
              ],
            },
          ],
        },
        {
          id: 2,
          name: 'Senses and Letters',
          children: [
            {name: 'First term', lessons: [lesson(3002, 'Pink Tower', 4), lesson(3003, 'Sandpaper Letters', 2)]},
          ],
        },
      ],
      notes: {1: 'He has begun to teach the younger ones.', 2: ' '},
    },
  },
  {type: 'PageBreak'},
  {type: 'Subheading', title: 'From the year'},
  {type: 'ChoosePhoto', width: 70, data: {photo: 'lesson_pictures/creek.png', caption: 'The morning of the otters'}},
  {type: 'Note', title: 'For home', data: {value: 'Let him carry something heavy every day.'}},
  {type: 'Panel', title: 'Next conference', text: 'In spring. Bring a question.'},
  // A type that the app doesn't know yet.
  {type: 'VoiceMemo', title: 'Jonah reads'},
]

/**
 * Doesn't use `banner`, since its logo and layout differ. Unlike Jonah's, its lesson block has no
 * `notes` and its group no description, so a reader of these blocks can't count on either.
 */
const ivy: Part[] = [
  // The school service sends this file name if a school has no logo.
  {type: 'SchoolBanner', pull_right: true, data: {logo: 'missing_original.png'}},
  {type: 'ReportTitle', title: 'Spring Conference'},
  {type: 'ChildName', label: 'Name', data: {value: 'Ivy Whitfield'}},
  {type: 'Classroom', label: 'Classroom', data: {value: 'Herons'}},
  {type: 'Heading', title: 'In her own words'},
  {type: 'Text', text: '“I like division because it is fair. I don’t like the bell because it isn’t.”'},
  {
    type: 'LessonListWithProficiencies',
    data: {
      groups: [
        {
          id: 1,
          name: 'Mathematics',
          children: [
            {
              name: 'Whole numbers',
              lessons: [lesson(4001, 'Golden Beads: Addition', 5), lesson(4004, 'Long Division', 3)],
            },
          ],
        },
      ],
    },
  },
]

/**
 * The smallest report: logo, title and one paragraph.
 */
const shortReport = (title: string, text: string): Part[] => [...banner(title), {type: 'Text', text}]

/**
 * Child 502 is Jonah and 501 is Ivy, by their rows in otterCreek.ts. The name is repeated as the
 * title inside the blocks, so change both together. The rows aren't in order of time: 30, 210 and
 * 34 days ago.
 */
const rows: [child: number, days: number, name: string, data: Part[]][] = [
  [502, 30, 'Fall Conference', jonah],
  [502, 210, 'Settling In', shortReport('Settling In', 'The first goodbye took forty minutes. The tenth took one.')],
  [501, 34, 'Spring Conference', ivy],
]

/**
 * Ids follow the rows, from 8001 to 8003.
 */
export const reports: ConferenceReport[] = rows.map(([child_id, days, name, data], n) => ({
  id: 8001 + n,
  child_id,
  name,
  created_at: iso(daysAgo(days)),
  data,
}))
