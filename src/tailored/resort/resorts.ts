import type {SheetRow} from '#/core/googleSheets'

/**
 * A row of the organisation's spreadsheet of partner resorts. `Screen` is the key of the app's screen with the
 * resort's policies.
 */
export type Resort = SheetRow & {ID?: string; Name?: string; Screen?: string}

const resorts: [id: string, name: string, screen?: string][] = [
  ['larch', 'Larch Basin', 'rules'],
  ['kestrel', 'Kestrel Peak', 'rules'],
  ['fennel', 'Fennel Hill', 'rules'],
  ['moss', 'Moss Ridge'],
  ['alder', 'Alder Notch', 'rules'],
  ['birchwater', 'Birchwater', 'rules'],
  ['cinder', 'Cinder Cone', 'rules'],
  ['dunmore', 'Dunmore Glades', 'rules'],
  ['eider', 'Eider Bowl'],
  ['frostfall', 'Frostfall', 'rules'],
  ['gull', 'Gull Mountain', 'rules'],
  ['hollis', 'Hollis Mill', 'rules'],
  ['ironwood', 'Ironwood', 'rules'],
  ['juniper', 'Juniper Face'],
  ['knoll', 'The Knoll', 'rules'],
  ['lantern', 'Lantern Hill', 'rules'],
  ['marten', 'Marten Run', 'rules'],
  ['northcote', 'Northcote'],
  ['osprey', 'Osprey Slopes', 'rules'],
  ['pinder', "Pinder's Pasture"],
]

/** Details of the resorts, for use without a connection. */
export const builtInResorts: Record<string, Resort> = Object.fromEntries(
  resorts.map(([ID, Name, Screen = '']) => [ID, {ID, Name, Screen}]),
)

export const byID = <Row extends {ID?: string}>(rows: Row[]): Record<string, Row> =>
  Object.fromEntries(rows.flatMap(row => (row.ID ? [[row.ID, row]] : [])))
