import {videoOf, videosIn} from './videoLinks'

test.each([
  ['https://www.youtube.com/watch?v=dQw4w9WgXcQ&t=3', {service: 'youtube', id: 'dQw4w9WgXcQ'}],
  ['https://youtu.be/dQw4w9WgXcQ).', {service: 'youtube', id: 'dQw4w9WgXcQ'}],
  ['<iframe src="https://www.youtube.com/embed/dQw4w9WgXcQ"></iframe>', {service: 'youtube', id: 'dQw4w9WgXcQ'}],
  ['https://www.youtube.com/@school', {service: 'youtube'}],
  ['https://vimeo.com/123456789', {service: 'vimeo', id: '123456789'}],
  ['https://vimeo.com/123456789/abcdef1234', {service: 'vimeo', id: '123456789', key: 'abcdef1234'}],
  ['https://player.vimeo.com/video/12345?title=0&h=abcdef1234', {service: 'vimeo', id: '12345', key: 'abcdef1234'}],
  ['https://www.dailymotion.com/video/x8abc', {service: 'dailymotion', id: 'x8abc'}],
  ['https://videopress.com/embed/short', {}],
  ['https://example.org/film.mp4', {}],
  [undefined, {}],
])('%s is %j', (url, video) => {
  expect(videoOf(url)).toEqual(video)
})

test('only the first three YouTube and Vimeo links in a text are found', () => {
  const video = (id: number) => `https://youtu.be/video00000${id}`
  const text = `On youtube: ${video(1)}, https://tiktok.com/@a/video/1 ${video(2)}\n${video(3)} ${video(4)}`
  expect(videosIn(text).map(url => videoOf(url).id)).toEqual(['video000001', 'video000002', 'video000003'])
})
