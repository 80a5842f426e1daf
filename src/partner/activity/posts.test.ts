import {authorOf, filterPosts, sortedFeed} from './posts'

const users = {7: {first_name: 'Ada', last_name: 'Lind'}}
const html = `<p><a href="/users/9">Bo</a> and <a id="x" href='/users/8' class="profile-link">Cleo
Ray</a></p>`

test.each([
  ['', {}],
  // `author` is HTML, and takes precedence over `author_id`. Only text between tags counts as a name.
  ['Dee', {author: '<a href="/users/7">Dee</a>', author_id: 7}],
  ['', {author: 'Dee', author_id: 7}],
  ['Ada Lind', {author_id: 7, html}],
  // User 8 isn't in `users`, so the name comes from the profile link in the post.
  ['Cleo\nRay', {author_id: 8, html}],
  ['', {html}],
  // `staff_unprocessed` means that the children in the photo aren't tagged yet. Without a photo, it is ignored.
  ['Untagged Photo', {author_id: 7, photo_url: 'a.png', staff_unprocessed: true}],
  ['Ada Lind', {author_id: 7, staff_unprocessed: true}],
])('names "%s" as the author of %j', (name, post) => {
  expect(authorOf({id: 1, ...post}, users)).toBe(name)
})

test('posts are sorted newest first, and found by classroom, author and HTML source', () => {
  const posts = sortedFeed([
    {id: 1, date: '2024-03-05T10:00:00+02:00', classroom_id: 11, html: '<b>Snow</b>'},
    {id: 2},
    {id: 3, date: '2024-03-05T09:00:00Z', classroom_id: 12, author: '<a>Dee</a>'},
    {id: 4, date: '2024-03-07', classroom_id: 11, html: 'Rain'},
  ])
  const found = (classroom: string, query: string) => filterPosts(posts, {classroom, query}).map(({id}) => id)
  expect(found('all', '')).toEqual([4, 3, 1, 2])
  expect(found('11', '')).toEqual([4, 1])
  expect(found('all', 'DEE')).toEqual([3])
  expect(found('all', '<B>sn')).toEqual([1])
  expect(found('12', 'snow')).toEqual([])
})
