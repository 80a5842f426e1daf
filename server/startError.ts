/** Why the server can't start, in one sentence for a person. */
export class StartError extends Error {}
