import indefinite from 'indefinite'

/** With "a" or "an" before it, as it sounds: "a user", "an hour". */
export const withArticle = (noun: string) => indefinite(noun)
