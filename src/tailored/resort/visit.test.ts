import {builtInResorts} from './resorts'
import type {Sign} from './scan'
import {applyScan, isOver, lapStartOf, noVisit, type Visit} from './visit'

const sign = (ID: string, LocationID: string, Side: string): Sign => ({
  ID,
  LocationID,
  RouteID: 'r',
  RouteName: 'Old Road',
  Elevation: '1200',
  Side,
})
const signs = {low: sign('low', 'larch', 'Start'), top: sign('top', 'larch', 'Finish')}
const resortData = {isOnline: true, resorts: builtInResorts, signs}

test('scans update the check-in and the lap', () => {
  let visit: Visit = noVisit
  const scan = (code: string, time: string) => {
    visit = applyScan(visit, code, resortData, time)?.visit ?? visit
    return visit
  }
  const atLarch = {id: 'larch', name: 'Larch Basin', time: '1'}
  const lap = {id: 'low', name: 'Old Road', time: '1'}
  expect(scan('{"signID":"low"}', '1')).toEqual({checkIn: atLarch, lap})
  // The sign is still in view.
  expect(scan('{"signID":"low"}', '2')).toEqual({checkIn: atLarch, lap})
  expect(scan('no code of ours', '3')).toEqual({checkIn: atLarch, lap})
  expect(scan('{"placeID":"nowhere"}', '4')).toEqual({checkIn: {id: 'nowhere', name: 'UNKNOWN', time: '4'}, lap})
  expect(scan('{"placeID":"larch"}', '5')).toEqual({checkIn: {...atLarch, time: '5'}, lap})
  expect(scan('{"signID":"top"}', '6')).toEqual({checkIn: {...atLarch, time: '5'}, lap: null})
})

test('a check-in or a lap of another ski day ends the visit', () => {
  const since = (time: string) => ({id: 'x', name: 'X', time: String(Date.parse(time))})
  // A ski day begins at 5 am.
  const [beforeFive, atFive] = [since('2027-01-07T04:59'), since('2027-01-07T05:00')]
  const now = Date.parse('2027-01-07T09:00')
  const cases: [Visit, boolean][] = [
    [noVisit, false],
    [{checkIn: atFive, lap: atFive}, false],
    [{checkIn: beforeFive, lap: null}, true],
    [{checkIn: atFive, lap: beforeFive}, true],
  ]
  for (const [visit, expected] of cases) expect(isOver(visit, now)).toBe(expected)
})

test('until the signs are loaded, the sign where a lap began has only its id and the name of its route', () => {
  const visit = {checkIn: null, lap: {id: 'low', name: 'Old Road', time: '1'}}
  expect(lapStartOf(visit, {})).toEqual({ID: 'low', RouteName: 'Old Road'})
  expect(lapStartOf(visit, signs)).toBe(signs.low)
  expect(lapStartOf(visit, {top: signs.top})).toBeNull()
})
