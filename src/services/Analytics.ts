import * as analytics from '#/data/analytics'

/** What people look at and touch, for the makers. Never a code, a passcode or a token. */
export const Analytics = {...analytics}
