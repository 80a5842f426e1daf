/** The steps of the creator's tutorial, in order, as members' records name them. */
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
