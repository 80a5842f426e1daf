import {builtInResorts} from './resorts'
import {interpretCode, type Sign} from './scan'
import {isSameSkiDay} from './skiDay'

const sign = (ID: string, LocationID: string, Side: string, Elevation: string): Sign => ({
  ID,
  LocationID,
  RouteID: 'r',
  RouteName: 'Route',
  Elevation,
  Side,
})
const low = sign('low', 'larch', 'Start', '1200')
const signs = {
  low,
  top: sign('top', 'larch', 'Finish', '2350'),
  far: sign('far', 'kestrel', 'Finish', '2900'),
  bare: {ID: 'bare', LocationID: 'larch'},
}
const outside = {isOnline: true, resorts: builtInResorts, signs, currentResortID: null, lapStart: null}
const inside = {...outside, currentResortID: 'larch'}
const climbing = {...inside, lapStart: low}

// The last value is what happens to the lap, the member's climb from the lower to the upper sign of a route:
// - null: nothing
// - 'starts': it starts at this sign
// - 'ends': it ends without a result
// - a number: it ends, and the member has climbed this many feet
test.each([
  ['a resort', '{"placeID":"larch"}', outside, 'larch', true, null],
  ['the same resort again', '{"placeID":"larch"}', inside, 'larch', false, null],
  ['another resort during a lap', '{"placeID":"kestrel"}', climbing, 'kestrel', true, null],
  ['an unknown resort', '{"placeID":"nowhere"}', inside, 'nowhere', true, null],
  [
    'the same unknown resort again',
    '{"placeID":"nowhere"}',
    {...inside, currentResortID: 'nowhere'},
    'nowhere',
    false,
    null,
  ],
  ['a lower sign on arrival', '{"signID":"low"}', outside, 'larch', true, 'starts'],
  ['a lower sign once more', '{"signID":"low"}', climbing, 'larch', false, null],
  ['the upper sign', '{"signID":"top"}', climbing, 'larch', false, 1150],
  ['the upper sign without a lap', '{"signID":"top"}', inside, 'larch', false, null],
  ["another resort's upper sign", '{"signID":"far"}', climbing, 'kestrel', true, 'ends'],
  ['a sign without a route', '{"signID":"bare"}', outside, 'larch', true, null],
])('scanning %s', (_, text, context, resortID, isCheckIn, lap) => {
  const scan = interpretCode(text, context)
  expect(scan).toMatchObject({resort: builtInResorts[resortID] ?? {}, resortID, isCheckIn})
  expect(scan?.resort.ID).toBe(builtInResorts[resortID]?.ID)
  const {lap: foundLap} = scan ?? {}
  expect(foundLap && 'start' in foundLap ? 'starts' : foundLap ? (foundLap.gain ?? 'ends') : null).toBe(lap)
})

test.each([
  // Valid JSON, but the app's own codes have no space before the colon.
  ['{"placeID" :"larch"}', outside],
  ['{"placeID":', outside],
  // Signs can only be scanned online.
  ['{"signID":"low"}', {...outside, isOnline: false}],
  ['{"signID":"unknown"}', outside],
])('%s is invalid', (text, context) => expect(interpretCode(text, context)).toBeNull())

test.each([
  ['2027-01-07T04:59', '2027-01-07T05:00', false],
  ['2027-01-06T23:00', '2027-01-07T04:00', true],
  // The year is ignored.
  ['2026-01-07T12:00', '2027-01-07T12:00', true],
])('a check-in at %s still counts at %s: %s', (then, now, counts) => {
  expect(isSameSkiDay(String(Date.parse(then)), Date.parse(now))).toBe(counts)
})
