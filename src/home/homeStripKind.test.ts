/*
 * Checks precedence: the first three rows switch off one winner after another, which reveals the
 * next strip.
 */
import {homeStripKind} from './homeStripKind'

/**
 * `hasBanner` starts false because a banner would suppress the search.
 */
const all = {isEditing: true, hasTutorial: true, hasSearch: true, hasBanner: false}

test.each([
  [all, 'customize'],
  [{...all, isEditing: false}, 'tutorial'],
  [{...all, isEditing: false, hasTutorial: false}, 'search'],
  [{...all, isEditing: false, hasTutorial: false, hasBanner: true}, null],
  [{...all, isEditing: false, hasTutorial: false, hasSearch: false}, null],
])('%j shows %s', (home, strip) => {
  expect(homeStripKind(home)).toBe(strip)
})
