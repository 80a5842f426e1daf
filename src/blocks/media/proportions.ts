/** Width by height of what was shown, by its address: what comes back into view takes its place at once. */
export const proportions = new Map<string, number>()
