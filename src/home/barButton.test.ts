import {barButton} from './barButton'

const plain = {isEditing: false, mayCustomize: true, hasBilling: false, isDemoAccount: false, knowsCustomer: false}

test.each([
  [plain, 'customize'],
  [{...plain, isEditing: true, hasBilling: true}, 'check'],
  [{...plain, isEditing: true, mayCustomize: false}, 'check'],
  [{...plain, hasBilling: true}, 'loading'],
  [{...plain, hasBilling: true, knowsCustomer: true}, 'money'],
  [{...plain, hasBilling: true, knowsCustomer: true, isDemoAccount: true}, 'customize'],
  [{...plain, hasBilling: true, knowsCustomer: true, mayCustomize: false}, null],
])('%j has the button %s', (home, button) => {
  expect(barButton(home)).toBe(button)
})
