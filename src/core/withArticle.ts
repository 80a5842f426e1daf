import indefinite from 'indefinite'

/** With "a" or "an" before it, as it sounds: "a user", "an hour". What has an article keeps it. */
export const withArticle = (noun: string) => (/^(the|an?) /i.test(noun) ? noun : indefinite(noun))

/** With "the" before it: "the Elm School", but "The Elms". */
export const withThe = (name: string) => (/^the /i.test(name) ? name : `the ${name}`)
