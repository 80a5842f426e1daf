import {wrenfieldPicturesURL} from '#/core/wrenfieldPages'
import {parseLessonDetails} from './parseLessonDetails'

const emptyLesson = {title: '', type: '', imageUrl: undefined, whatIsIt: [], whyDoWe: [], supporting: []}

test.each([
  ['no known content', '<p>Moved.</p>', {}],
  ['a title and a heading', '<h1>Old</h1><span class="page-title"> Pink\nTower </span>', {title: 'Pink\nTower'}],
  ['an empty title', '<title>Last</title><span class="page-title"></span><h1 class="a">Tower</h1>', {title: 'Tower'}],
  ['a blank title', '<span class="page-title"> </span><h1>Tower</h1>', {}],
  ['HTML entities, which aren’t decoded', '<title>Salt &amp; Ice</title>', {title: 'Salt &amp; Ice'}],
  ['a type', '<dt>Type</dt><dt>Type</dt>\n <dd> Language </dd>', {type: 'Language'}],
  [
    'the URL of a picture',
    '<img style="width: 100%; " src="https://a.b/c.png?v=2?3">',
    {imageUrl: 'https://a.b/c.png'},
  ],
  ['a picture URL that is only a query', '<img style="width:100%;" src="?a?b">', {imageUrl: '?a?b'}],
  [
    'a picture from the file storage',
    '<img src="https://a.b/c.png"><a href="/files/Lesson_Pictures/a b.PNG">',
    {imageUrl: `${wrenfieldPicturesURL}Lesson_Pictures/a b.PNG`},
  ],
  [
    'a list with links and an empty item',
    '<h3>What is it?</h3>\n<ul><li> <a href="/x">Ten</a> cubes </li><li></li></ul>',
    {whatIsIt: ['Ten cubes', '']},
  ],
  ['headings of other levels', '<h4>Why do we do it?</h2><ul><li>Order</li></ul>', {whyDoWe: ['Order']}],
  [
    'paragraphs and lines',
    '<h3>What is it?</h3><p>One</p><p> </p><b>Two</b><br />Three<div class="activity-list"><p>Four</p>',
    {whatIsIt: ['One', 'Two', 'Three']},
  ],
  ['paragraphs that no other section follows', '<h3>What is it?</h3><p>One</p>', {}],
  [
    'a list that is empty, and the same heading again',
    '<h3>Why do we do it?</h3><ul></ul><h4>Why do we do it?</h4><ul><li>Care</li></ul>',
    {},
  ],
  [
    'two headings about help at home, of which only the second has items',
    '<h3>Supporting interest at home:</h3><ul></ul><h3>How to help at home?</h3><ul><li>Cook</li></ul>',
    {supporting: ['Cook']},
  ],
])('a page with %s', (_, page, expected) => {
  expect(parseLessonDetails(page)).toEqual({...emptyLesson, ...expected})
})
