import {sortByName} from './names'

test('names stand as the language has them, whatever their capitals and accents', () => {
  const names = ['Zoë', 'de la Cruz', 'Élodie', 'Emil', 'Delacroix', 'ana', 'Eli', 'Ana', "D'Arcy", '']
  const byLanguage = names.toSorted(new Intl.Collator().compare)
  expect(sortByName(names, name => name)).toEqual(byLanguage)
  expect(byLanguage.indexOf('Élodie')).toBe(byLanguage.indexOf('Emil') - 1)
})
