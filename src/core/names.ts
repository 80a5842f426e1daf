type Named = {firstName?: string | null; lastName?: string | null}

/** As far as it is known. */
export const fullName = (person?: Named | null) => `${person?.firstName ?? ''} ${person?.lastName ?? ''}`.trim()

type WFNamed = {first_name?: string | null; last_name?: string | null}

/** The same of people at Wrenfield. */
export const wfFullName = ({first_name, last_name}: WFNamed) => fullName({firstName: first_name, lastName: last_name})

const language = new Intl.Collator()

/** In the order of the device's language. Phones are slow to ask for it, so plain letters are compared by code. */
export const sortByName = <Item>(items: readonly Item[], nameOf: (item: Item) => string) =>
  items
    .map(item => {
      const name = nameOf(item)
      const letters = name.toLowerCase()
      return {item, name, letters: /^[a-z ]+$/.test(letters) ? letters : null}
    })
    .sort((a, b) => {
      if (a.letters && b.letters && a.letters !== b.letters) return a.letters < b.letters ? -1 : 1
      return language.compare(a.name, b.name)
    })
    .map(({item}) => item)
