/**
 * Content of the help dialog on billing screens. `isContactUs` adds a link to the support screen, and `isSchool` makes
 * that screen offer phone and video calls.
 */
export const helpDialog = (about: string, task: string) => ({
  title: `Questions about ${about}?`,
  message: `We know how critical ${task} is to your school, so if you have any questions at all, please reach out to us immediately for support.`,
  isContactUs: true,
  isSchool: true,
})
