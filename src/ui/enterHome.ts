import type {Navigation, Routes} from '#/core/routes'

/** Opens the home screen and removes all other screens, so that the user can't go back to them. */
export const enterHome = (navigation: Navigation, params?: Routes['root']) =>
  navigation.reset({index: 0, routes: [{name: 'root', params}]})

/**
 * Asks members to choose their groups, at the end of joining and after an admin has asked all members to choose again.
 * The home screen opens next. Removes all other screens, too.
 */
export const askForGroups = (navigation: Navigation) =>
  navigation.reset({index: 0, routes: [{name: 'editUserGroups', params: {isEntryScreen: true}}]})
