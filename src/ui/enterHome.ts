import type {Navigation, Routes} from '#/core/routes'

/** Into an app. Nobody goes back from its home screen, so nothing stays below. */
export const enterHome = (navigation: Navigation, params?: Routes['root']) =>
  navigation.reset({index: 0, routes: [{name: 'root', params}]})

/** New members choose their groups on their way into the app, and can't go back either. */
export const askForGroups = (navigation: Navigation) =>
  navigation.reset({index: 0, routes: [{name: 'editUserGroups', params: {isEntryScreen: true}}]})
