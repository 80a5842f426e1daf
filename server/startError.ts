/** Why the server can't start, in one sentence for the user. */
export class StartError extends Error {}
