/*
 * Checks the precedence of the bar's buttons: editing wins over everything, then a missing right
 * to customize hides even billing.
 */
import {rightButtonKind} from './rightButtonKind'

/**
 * `isCustomerLoaded: false` has no effect here until a row turns on `hasBilling`.
 */
const plain = {isEditing: false, mayCustomize: true, hasBilling: false, isDemoAccount: false, isCustomerLoaded: false}

test.each([
  [plain, 'customize'],
  [{...plain, isEditing: true, hasBilling: true}, 'check'],
  [{...plain, isEditing: true, mayCustomize: false}, 'check'],
  [{...plain, hasBilling: true}, 'loading'],
  [{...plain, hasBilling: true, isCustomerLoaded: true}, 'money'],
  [{...plain, hasBilling: true, isCustomerLoaded: true, isDemoAccount: true}, 'customize'],
  [{...plain, hasBilling: true, isCustomerLoaded: true, mayCustomize: false}, null],
])('in the state %j, the home screen has the button %s', (home, button) => {
  expect(rightButtonKind(home)).toBe(button)
})
