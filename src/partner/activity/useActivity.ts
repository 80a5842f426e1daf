import {useState} from 'react'
import type {Classroom, ClassroomPost} from '#/core/partnerRecords'
import type {PostNames} from '#/core/postTokens'
import {byId} from '#/people/connectedSchool'
import {dataIfAny, lessonsOf, ownPostNames} from '#/people/postNames'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {feedOf} from './posts'

type Source = {activityData?: ClassroomPost[]; childId?: number | string}

/** The names that are used in posts, and the classrooms that the posts come from. */
type Known = PostNames & {classrooms?: Classroom[]}
type Learn = (more: Known) => void

/** For parents: the posts are shown once all names have loaded. */
async function readOwn({activityData, childId = ''}: Source, learn: Learn) {
  const [posts, names] = await Promise.all([
    activityData ?? Database.wfFetchOwnChildActivity(childId).then(({data}) => data),
    ownPostNames(),
  ])
  learn(names)
  return posts
}

/** For the school's staff: the posts are shown at once, and the names appear as they load. */
async function readSchool(learn: Learn) {
  const classrooms = dataIfAny(Database.wfFetchClassrooms())
  void classrooms.then(rooms => rooms && learn({classrooms: [...rooms].sort((a, b) => a.id - b.id)}))
  void classrooms.then(lessonsOf).then(lessons => lessons && learn({lessons}))
  void dataIfAny(Database.wfFetchChildren({onlyCurrent: true})).then(list => list && learn({children: byId(list)}))
  void dataIfAny(Database.wfFetchUsers()).then(list => list && learn({users: byId(list)}))
  return (await Database.wfFetchAllClassroomPosts('all')).data
}

/** The posts about one child, given or read by `childId`, or else those of the whole school. */
export function useActivity({activityData, childId}: Source) {
  const [known, setKnown] = useState<Known>({})
  const posts = useRead(async () => {
    const learn = (more: Known) => setKnown(before => ({...before, ...more}))
    const isOfChild = activityData || childId
    return feedOf((await (isOfChild ? readOwn({activityData, childId}, learn) : readSchool(learn))) ?? [])
  }, [activityData, childId])
  return {posts, known}
}
