/*
 * Checks that the shortcut for plain letters in `sortByName` agrees with a full collator sort.
 */
import {sortByName} from './names'

test("names are sorted by the language's rules for capitals and accents", () => {
  const names = ['Zoë', 'de la Cruz', 'Élodie', 'Emil', 'Delacroix', 'ana', 'Eli', 'Ana', "D'Arcy", '']
  const byLanguage = names.toSorted(new Intl.Collator().compare)
  expect(sortByName(names, name => name)).toEqual(byLanguage)
  // By character code, "É" would come after "Z".
  expect(byLanguage.indexOf('Élodie')).toBe(byLanguage.indexOf('Emil') - 1)
})
