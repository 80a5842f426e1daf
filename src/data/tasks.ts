import type {Tasks} from '#/core/records'
import {apiAct} from './cloud'
import {fetchUserByID} from './members'
import {ofMember} from './paths'
import {anytime, live, read} from './records'

/** Each member has two lists of tasks, such as steps of the tutorial: `todo` and `done`. */
type TaskList = keyof Tasks

/** The tasks of the signed-in member, or of another member whose record they may read. */
export const fetchTasks = async (uid?: string) =>
  uid ? ((await fetchUserByID(uid))?.tasks ?? null) : read<Tasks>(ofMember('tasks'))

export const [subscribeToTasks, unsubscribeFromTasks] = live<Tasks>(() => ofMember('tasks'))

export const addTask = (task: string, list: TaskList = 'todo') =>
  anytime.merge(ofMember(`tasks/${list}`), {[task]: true})

export const removeTask = (task: string, list: TaskList = 'todo') => anytime.remove(ofMember(`tasks/${list}/${task}`))

export const addTaskForAllUsers = (task: string, type: TaskList = 'todo') =>
  apiAct('add-task-for-all-users', {task, type}, null)
