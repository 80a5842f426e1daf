import {titlesIn} from './buildingsFeed'

test('returns the titles of a feed’s entries in order, without the feed’s own title', async () => {
  const xml = `<?xml version="1.0"?><rss><channel><title>Campus Buildings</title>
    <item><title>OPEN NOW:</title></item><item><title> **Library &amp; Café</title><link>x</link></item>
    <item><title></title></item><item><title>CLOSED NOW:</title></item></channel></rss>`
  await expect(titlesIn(xml)).resolves.toEqual(['OPEN NOW:', ' **Library & Café', '', 'CLOSED NOW:'])
  await expect(titlesIn('<rss><title>Campus Buildings</title></rss>')).resolves.toEqual([])
})
