import type {MediaBlock} from '#/core/blocks'
import {mediaBox} from './mediaBox'

const phone = {width: 400, height: 800}

test.each<[string, Partial<MediaBlock>, number | undefined, typeof phone, object]>([
  ['an unknown picture', {}, undefined, phone, {width: 360, height: 360}],
  ['a wide one', {}, 2, phone, {width: 360, height: 180}],
  ['a high one', {}, 0.5, phone, {width: 180, height: 360}],
  ['a high one in a low window', {}, 0.5, {width: 400, height: 400}, {width: 180, height: 280}],
  ['a comment’s picture', {width: 0.8, height: 0}, 2, phone, {width: 320, height: 180}],
  ['“small” overrides other sizes', {small: true, width: 0.8, height: 0.8}, 1, phone, {width: 160, height: 160}],
])('%s', (_, fields, aspectRatio, windowSize, expected) => {
  expect(mediaBox({type: 'image', ...fields}, windowSize, aspectRatio)).toEqual(expected)
})
