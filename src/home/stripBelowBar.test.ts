import {stripBelowBar} from './stripBelowBar'

const all = {isEditing: true, showsTutorial: true, hasSearch: true, showsBanner: false}

test.each([
  [all, 'customize'],
  [{...all, isEditing: false}, 'tutorial'],
  [{...all, isEditing: false, showsTutorial: false}, 'search'],
  [{...all, isEditing: false, showsTutorial: false, showsBanner: true}, null],
  [{...all, isEditing: false, showsTutorial: false, hasSearch: false}, null],
])('%j shows %s', (home, strip) => {
  expect(stripBelowBar(home)).toBe(strip)
})
