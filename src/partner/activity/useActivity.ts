import {useState} from 'react'
import type {Classroom, ClassroomPost} from '#/core/partnerRecords'
import type {PostNames} from '#/core/postTokens'
import {byId} from '#/people/connectedSchool'
import {dataOrUndefined, fetchPostNamesForParent, lessonsOf} from '#/people/postNames'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {sortedFeed} from './posts'

type Source = {
  /** One child's posts, if the caller has loaded them. */
  activityData?: ClassroomPost[]
  childId?: number | string
}

/** The names that are used in posts, and the classrooms that the posts come from. */
type FeedNames = PostNames & {classrooms?: Classroom[]}
type AddNames = (newNames: FeedNames) => void

/** For parents. The posts are shown once all names have loaded. */
async function readOwnPosts({activityData, childId = ''}: Source, addNames: AddNames) {
  const [posts, names] = await Promise.all([
    activityData ?? Database.wfFetchOwnChildActivity(childId).then(({data}) => data),
    fetchPostNamesForParent(),
  ])
  addNames(names)
  return posts
}

/** For admins. The posts are shown at once, and the names appear as they load. */
async function readSchoolPosts(addNames: AddNames) {
  const classrooms = dataOrUndefined(Database.wfFetchClassrooms())
  void classrooms.then(rooms => rooms && addNames({classrooms: [...rooms].sort((a, b) => a.id - b.id)}))
  void classrooms.then(lessonsOf).then(lessons => lessons && addNames({lessons}))
  void dataOrUndefined(Database.wfFetchChildren({onlyCurrent: true})).then(
    list => list && addNames({children: byId(list)}),
  )
  void dataOrUndefined(Database.wfFetchUsers()).then(list => list && addNames({users: byId(list)}))
  return (await Database.wfFetchAllClassroomPosts('all')).data
}

/**
 * The posts about one child, or of the whole school if neither `activityData` nor `childId` is set. Also returns the
 * names in them.
 */
export function useActivity({activityData, childId}: Source) {
  const [names, setNames] = useState<FeedNames>({})
  const posts = useRead(async () => {
    const addNames = (newNames: FeedNames) => setNames(previous => ({...previous, ...newNames}))
    const isOfChild = activityData || childId
    return sortedFeed(
      (await (isOfChild ? readOwnPosts({activityData, childId}, addNames) : readSchoolPosts(addNames))) ?? [],
    )
  }, [activityData, childId])
  return {posts, names}
}
