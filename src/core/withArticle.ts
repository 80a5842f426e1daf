import indefinite from 'indefinite'

/** Adds "a" or "an" by sound: "a user", "an hour". A noun with an article stays unchanged. */
export const withArticle = (noun: string) => (/^(the|an?) /i.test(noun) ? noun : indefinite(noun))

/** Adds "the", unless the name begins with it: "the Elm School", but "The Elms". */
export const withThe = (name: string) => (/^the /i.test(name) ? name : `the ${name}`)
