/** Steps of the tutorial for app creators, in order. These names are stored in members' records. */
export const tutorialTasks = [
  'viewAdmin',
  'viewAllMembers',
  'createNewPortal',
  'editPortal',
  'createUserGroup',
  'viewAccountTypes',
  'editDefaultPortals',
  'sendPushNotification',
  'setBannerMessage',
  'viewAppDesign',
  'publishApp',
  'viewShareApp',
] as const

export type TutorialTask = (typeof tutorialTasks)[number]
