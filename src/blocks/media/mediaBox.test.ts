import type {MediaBlock} from '#/core/blocks'
import {mediaBox} from './mediaBox'

const phone = {width: 400, height: 800}

test.each<[string, Partial<MediaBlock>, number | undefined, typeof phone, object]>([
  ['a picture that is still loading', {}, undefined, phone, {width: 360, height: 360}],
  ['a wide picture', {}, 2, phone, {width: 360, height: 180}],
  ['a high picture', {}, 0.5, phone, {width: 180, height: 360}],
  ['a high picture in a low window', {}, 0.5, {width: 400, height: 400}, {width: 180, height: 280}],
  ['a wide picture with only its width set', {width: 0.8, height: 0}, 2, phone, {width: 320, height: 180}],
  ['a small picture with other sizes set', {small: true, width: 0.8, height: 0.8}, 1, phone, {width: 160, height: 160}],
])('size of %s', (_, fields, aspectRatio, windowSize, expected) => {
  expect(mediaBox({type: 'image', ...fields}, windowSize, aspectRatio)).toEqual(expected)
})
