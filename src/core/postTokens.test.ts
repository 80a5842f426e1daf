import {nameOfToken, postPieces} from './postTokens'

test('tokens in a post are replaced by names, unless the name is unknown', () => {
  const names = {
    users: {1: {first_name: 'Ada', last_name: 'Lind'}},
    children: {2: {first_name: 'Bo'}},
    lessons: {3: {name: 'Pink Tower'}},
  }
  const pieces = postPieces('[user_1] showed [child_2][child_4] the [lesson_3] [lesson_x].')
  expect(pieces.map(piece => (typeof piece === 'string' ? piece : (nameOfToken(piece, names) ?? piece)))).toEqual([
    'Ada Lind',
    ' showed ',
    'Bo',
    {kind: 'child', id: '4', token: '[child_4]'},
    ' the ',
    'Pink Tower',
    ' [lesson_x].',
  ])
})
