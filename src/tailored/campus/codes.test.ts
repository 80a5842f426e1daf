import {roomInCode, screenInCode} from './codes'

const events = {type: 'events', navName: 'abc'}

test.each([
  ['{"type":"events","navName":"abc"}', events],
  ['exp://example.org/--/screen?type=events&navName=abc', events],
  ['https://example.org/--/screen?navName=a%20b&type=events', {type: 'events', navName: 'a b'}],
  [' {"type":"events","navName":"abc"}', null],
  ['{"type" :"events","navName":"abc"}', null],
  ['{"navName":"abc","type":"events"}', null],
  ['{"type":"events --/screen?type=events&navName=abc', null],
  ['https://example.org/screen?type=events&navName=abc', null],
  ['{"type":"events"}', null],
  ['{"type":"events","navName":"../users"}', null],
  ['{"type":"events","navName":{"a":1}}', null],
])('the QR code %s refers to the screen %j', (text, screen) => expect(screenInCode(text)).toEqual(screen))

test.each([
  ['{"room":"B12"}', 'B12'],
  ['{"room":12}', '12'],
  ['{"room":""}', null],
  ['{"room":', null],
  ['{"type":"events","room":"B12"}', null],
])('the QR code %s refers to the room %s', (text, room) => expect(roomInCode(text)).toBe(room))
