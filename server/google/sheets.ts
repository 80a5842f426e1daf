import {createHash} from 'node:crypto'
import {platform} from '../../builds/settings.ts'
import {happenings} from '../seeds/calendar.ts'
import {uidOf} from '../seeds/people.ts'
import {dayAhead} from '../seeds/time.ts'

/** Rows of cells. The first row contains the names of the columns. */
type Tab = string[][]

const digest = (id: string) => createHash('md5').update(id).digest('hex')

const directory: Tab = [
  ['First Name', 'Last Name', 'Role', 'Class', 'Email', 'Phone'],
  ['Marisol', 'Keane', 'Head of school', '', 'creator@example.org', '555-0101'],
  ['Theo', 'Lindqvist', 'Office', '', 'admin@example.org', '555-0140'],
  ['Priya', 'Raman', 'Teacher', 'Oak', 'priya@example.org', '555-0122'],
  ['Hugo', 'Marsh', 'Teacher', 'Willow', 'hugo@example.org', '555-0133'],
  ['Ada', 'Okafor', 'Teacher', 'Acorn'],
  ['Bea', 'Sorensen', 'Kitchen'],
  ['Marcus', 'Bell', 'Kitchen'],
]

const events = (): Tab => [
  ['title', 'start', 'end', 'description', 'location'],
  ...happenings().map(({title, day, dayAfter, from, to, details, place}) => [
    title,
    from ? `${day} ${from}` : day,
    to ? `${day} ${to}` : dayAfter,
    details,
    place,
  ]),
]

const dining: Tab = [
  ['Places'],
  ['OPEN NOW:'],
  ['Hilltop Hall: until 8 pm'],
  // The app shows lines that begin with " **" in bold.
  [' **Soup Window: today with dumplings'],
  ['Library Cafe: until 6 pm'],
  ['CLOSED NOW:'],
  ['Night Grill: opens at 9 pm'],
]

const diningHours: Tab = [
  ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'],
  ['Hilltop Hall: 10-7', ...Array<string>(5).fill('Hilltop Hall: 7-8'), 'Hilltop Hall: 9-7'],
  ['Library Cafe: closed', ...Array<string>(4).fill('Library Cafe: 8-6'), 'Library Cafe: 8-3', 'Library Cafe: closed'],
]

/**
 * People whose COVID-19 test results allow them to enter the campus, as hashes of their ids. Students enter their whole
 * id in the app, such as 1234. Employees enter only the end of theirs: for 5678, the app looks up 100005678.
 */
const approvedIDs: Tab = [['ID'], [digest('1234')], [digest('100005678')]]
const vaccinatedIDs: Tab = [
  ['ID', 'Valid until'],
  [digest('1234'), dayAhead(90)],
  [digest('100005678'), dayAhead(90)],
  [digest('4321'), dayAhead(-30)],
]

/** Resorts without special conditions. */
const quietResorts = {
  alder: 'Alder Notch',
  birchwater: 'Birchwater',
  cinder: 'Cinder Cone',
  dunmore: 'Dunmore Glades',
  eider: 'Eider Bowl',
  frostfall: 'Frostfall',
  gull: 'Gull Mountain',
  hollis: 'Hollis Mill',
  ironwood: 'Ironwood',
  juniper: 'Juniper Face',
  knoll: 'The Knoll',
  lantern: 'Lantern Hill',
  marten: 'Marten Run',
  northcote: 'Northcote',
  osprey: 'Osprey Slopes',
  pinder: "Pinder's Pasture",
}

const resorts: Tab = [
  ['ID', 'Name', 'Screen', 'RidgecombeStatus', 'StatusDetails', 'LastUpdated', 'PoliciesOverview', 'Promotions'],
  [
    'larch',
    'Larch Basin',
    'rules',
    'Open',
    'Uphill until 9 pm. Conditions: https://example.org/larch',
    'today at 6 am',
    'Keep to the marked uphill route. Dogs stay at the bottom.',
    'Pass holders get a free cocoa at the base lodge.',
  ],
  ['kestrel', 'Kestrel Peak', 'rules', 'Restricted', 'Only before 8 am.', 'yesterday', 'Headlamp on after four.', ''],
  ['fennel', 'Fennel Hill', '', 'Closed', 'Snowmaking on all runs.', 'yesterday', '', ''],
  ['moss', 'Moss Ridge'],
  ...Object.entries(quietResorts).map(([id, name]) => [id, name, 'rules', 'Open', 'Uphill all day.', 'today at 6 am']),
]

/** Signs with QR codes at both ends of the uphill ski routes. Members scan them to record their climbs. */
const signs: Tab = [
  ['ID', 'LocationID', 'RouteID', 'RouteName', 'Elevation', 'Side'],
  ['larch-low', 'larch', 'larch-1', 'Old Logging Road', '1200', 'Start'],
  ['larch-top', 'larch', 'larch-1', 'Old Logging Road', '2350', 'Finish'],
  ['kestrel-low', 'kestrel', 'kestrel-1', 'East Shoulder', '900', 'Start'],
  ['kestrel-top', 'kestrel', 'kestrel-1', 'East Shoulder', '2900', 'Finish'],
]

const checkIns: Tab = [
  ['UserID', 'total', 'larch', 'kestrel', 'fennel'],
  [uidOf('dan'), '14', '9', '5'],
  [uidOf('nora'), '3', '3'],
]
const climbed: Tab = [
  ['UserID', 'total', 'larch', 'kestrel', 'fennel'],
  [uidOf('dan'), '19,350', '10,350', '9,000'],
  [uidOf('nora'), '3,450', '3,450'],
]

/** All spreadsheets of the demo, keyed by id. Each one contains its tabs, keyed by name. */
const sheets = (): Record<string, Record<string, Tab>> => ({
  [platform.exampleGoogleSheetID]: {Directory: directory, events: events()},
  [platform.foodSheetID]: {food: dining},
  [platform.foodHoursSheetID]: {food: diningHours},
  [platform.covid19ApprovedSheetID]: {IDs: approvedIDs},
  [platform.covid19VaccinationsSheetID]: {IDs: vaccinatedIDs},
  [platform.resortSpreadsheetID]: {'All Locations': resorts, 'All Signs': signs},
  [platform.statsSpreadsheetID]: {'User Check-ins by Location': checkIns, 'User Vert by Location': climbed},
})

/** The tabs of a spreadsheet with their names. Empty if there is no such spreadsheet. */
export function tabsOf(id: string): [name: string, rows: Tab][] {
  const all = sheets()
  return Object.hasOwn(all, id) ? Object.entries(all[id] ?? {}) : []
}
