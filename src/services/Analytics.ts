import * as analytics from '#/data/analytics'

/** Logs what users view and tap. Never log codes, passcodes or tokens. */
export const Analytics = {...analytics}
