import type {Tasks} from '#/core/records'
import {apiPostForApp} from './cloud'
import {ofMember} from './paths'
import {anytime, live, read} from './records'

type List = keyof Tasks

export const fetchTasks = (uid?: string) => read<Tasks>(ofMember('tasks', uid))

export const [subscribeToTasks, unsubscribeFromTasks] = live<Tasks>(() => ofMember('tasks'))

export const addTask = (task: string, list: List = 'todo') => anytime.merge(ofMember(`tasks/${list}`), {[task]: true})

export const removeTask = (task: string, list: List = 'todo') => anytime.remove(ofMember(`tasks/${list}/${task}`))

export const addTaskForAllUsers = (task: string, type: List = 'todo') =>
  apiPostForApp('add-task-for-all-users', {task, type})
