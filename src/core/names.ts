type Named = {firstName?: string | null; lastName?: string | null}

export const fullName = (person?: Named | null) => `${person?.firstName ?? ''} ${person?.lastName ?? ''}`.trim()

type WFNamed = {first_name?: string | null; last_name?: string | null}

/** Full name of a person in Wrenfield's records. */
export const wfFullName = ({first_name, last_name}: WFNamed) => fullName({firstName: first_name, lastName: last_name})

const collator = new Intl.Collator()

/**
 * Sorts by the rules of the device's language. These are slow on phones, so names that have only the letters A to Z are
 * compared by character code.
 */
export const sortByName = <Item>(items: readonly Item[], nameOf: (item: Item) => string) =>
  items
    .map(item => {
      const name = nameOf(item)
      const letters = name.toLowerCase()
      return {item, name, letters: /^[a-z ]+$/.test(letters) ? letters : null}
    })
    .sort((a, b) => {
      if (a.letters && b.letters && a.letters !== b.letters) return a.letters < b.letters ? -1 : 1
      return collator.compare(a.name, b.name)
    })
    .map(({item}) => item)
