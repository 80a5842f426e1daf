import assert from 'node:assert/strict'
import {test} from 'node:test'
import type {User} from '../accounts.ts'
import {splitPath} from '../database/keys.ts'
import {Tree, writeOf} from '../database/tree.ts'
import type {Json} from '../records.ts'
import {compileRules} from './rules.ts'

const nora: User = {uid: 'nora', email: '', claims: {email: 'Nora.K@example.org'}}

test('evaluates the conditions of access rules', () => {
  const tree = new Tree()
  tree.update({n: 3, text: 'Acorn', people: {nora: {age: 7}}, mails: {'nora,k@example,org': true}})
  const cases: [condition: string, holds: boolean, user?: User][] = [
    ["root.child('n').val() <= 10", true],
    ['null <= 10', false],
    // Comparing null with a number makes the whole condition false, whatever else it contains.
    ["root.child('none').val() < 10 || true", false],
    ["!(root.child('none').val() < 10)", false],
    ["root.child('n').val() == '3'", false],
    ["root.child('n').val() + 1 === 4 && 2 + 3 * 4 - 6 / 2 % 2 === 13", true],
    ["'n' + 1 == 'n1' && ('a' + null == 'anull') == false", false],
    ["root.child('people').val() != null && root.child('people').val() != root.child('people').val()", true],
    [
      "root.child('people//nora').hasChildren(['age']) && !root.child('people/nora').hasChildren(['age', 'name'])",
      true,
    ],
    ["root.child('people/nora/age').parent().parent().hasChild('nora') && root.hasChildren()", true],
    ["root.child('text').val().length === 5 && root.child('text').isString()", true],
    ["root.child('n').val().length === 1", false],
    ["root.child('text').val().matches(/^a[c-r/]+$/i) && !'b/c'.matches(/^b.c.$/)", true],
    [
      "'a.b.c'.replace('.', ',') === 'a,b,c' && 'abc'.contains('b') && 'ab'.beginsWith('a') && 'aba'.endsWith('a')",
      true,
    ],
    ["root.child('mails/' + auth.token.email.toLowerCase().replace('.', ',')).val() === true", true, nora],
    ['auth.uid === null && auth.token.email == null', true],
    ["auth.constructor == null && auth.token['email'].length > 3", true, nora],
    ["(auth != null ? auth.uid : 'nobody') === 'nora'", true, nora],
    ['now > 1700000000000', true],
  ]
  for (const [condition, holds, user = null] of cases) {
    assert.equal(compileRules({'.read': condition}).mayRead(user, tree.root, [], null), holds, condition)
  }
})

test('refuses an invalid rule when it is loaded', () => {
  const rules: Json[] = [
    {'.read': 'auth !='},
    {'.read': 'auth && true'},
    {'.read': 'data.val()'},
    {'.read': "root.child('a').vale() == 1"},
    {'.read': '$other == 1'},
    {'.read': 'true true'},
    {'.read': 'auth.uid.matches(/^()$/)'},
    {'.reed': true},
    {$a: {}, $b: {}},
  ]
  for (const rule of rules) assert.throws(() => compileRules(rule), Error, JSON.stringify(rule))
})

test('checks who may write what', () => {
  const {mayRead, mayWrite} = compileRules({
    people: {
      $uid: {
        '.read': 'auth.uid === $uid',
        '.write': 'auth.uid === $uid',
        '.validate': "newData.hasChildren(['name'])",
        name: {'.validate': 'newData.isString()', '.write': false},
        age: {'.validate': 'newData.val() >= 0'},
        seen: {'.validate': 'newData.val() === now'},
        $other: {'.validate': "root.child('fields').hasChild($other)"},
      },
    },
    counts: {'.write': 'newData.val() === data.val() + 1'},
    pair: {$side: {'.write': "newData.parent().child('a').val() === newData.parent().child('b').val()"}},
  })
  const tree = new Tree()
  tree.update({people: {nora: {name: 'Nora', age: 7}}, fields: {colour: true}, counts: 4})
  const cases: [changes: Record<string, Json>, may: boolean][] = [
    [{'people/nora': {name: 'N', age: 8, colour: 'red'}}, true],
    [{'people/nora/name': 'N'}, true],
    [{'people/nora/name': 5}, false],
    [{'people/nora/name': null}, false],
    [{'people/nora/age': -1}, false],
    [{'people/nora/age': null}, true],
    [{'people/nora': {name: 'N', size: 1}}, false],
    [{'people/nora/seen': 1000}, true],
    [{'people/nora/seen': 999}, false],
    [{'people/nora': null}, true],
    [{'people/dan': {name: 'D'}}, false],
    [{people: {nora: {name: 'N'}}}, false],
    [{counts: 5}, true],
    [{counts: 6}, false],
    [{'people/nora/age': 8, counts: 6}, false],
    [{'pair/a': 1, 'pair/b': 1}, true],
    [{'pair/a': 1}, false],
    [{elsewhere: 1}, false],
  ]
  for (const [changes, may] of cases) {
    const writes = Object.entries(changes).map(([path, value]) => writeOf(splitPath(path), value))
    assert.equal(mayWrite(nora, tree.root, tree.with(writes), writes, 1000), may, JSON.stringify(changes))
  }
  assert.ok(mayRead(nora, tree.root, ['people', 'nora', 'age'], null))
  assert.ok(!mayRead(nora, tree.root, ['people'], null))
  assert.ok(!mayRead(null, tree.root, ['people', 'nora'], null))
})
