/** Says why the server can't start. The user sees only the message, without a stack trace. */
export class StartError extends Error {}
