import {Branch} from '../database/node.ts'
import type {Snapshot} from './snapshot.ts'

/** Type of an expression. The type of a "value" is known only when the rule runs. */
export type Kind = 'boolean' | 'number' | 'string' | 'value' | 'snapshot' | 'pattern' | 'list'

export type Method = {takes: Kind[]; gives: Kind; run(self: never, ...given: never[]): unknown}

export const snapshotMethods: Record<string, Method> = {
  // A node with children isn't equal to anything, not even to itself.
  val: {takes: [], gives: 'value', run: ({node}: Snapshot) => (node instanceof Branch ? {} : node)},
  exists: {takes: [], gives: 'boolean', run: ({node}: Snapshot) => node !== null},
  isString: {takes: [], gives: 'boolean', run: ({node}: Snapshot) => typeof node === 'string'},
  isNumber: {takes: [], gives: 'boolean', run: ({node}: Snapshot) => typeof node === 'number'},
  isBoolean: {takes: [], gives: 'boolean', run: ({node}: Snapshot) => typeof node === 'boolean'},
  parent: {takes: [], gives: 'snapshot', run: (self: Snapshot) => self.parent()},
  child: {takes: ['string'], gives: 'snapshot', run: (self: Snapshot, path: string) => self.child(path)},
  hasChild: {takes: ['string'], gives: 'boolean', run: (self: Snapshot, path: string) => self.has(path)},
  hasChildren: {takes: [], gives: 'boolean', run: ({node}: Snapshot) => node instanceof Branch},
}

/** `hasChildren` with a list requires each of them. */
export const hasAll: Method = {
  takes: ['list'],
  gives: 'boolean',
  run: (self: Snapshot, paths: string[]) => paths.every(path => self.has(path)),
}

export const textMethods: Record<string, Method> = {
  contains: {takes: ['string'], gives: 'boolean', run: (self: string, part: string) => self.includes(part)},
  beginsWith: {takes: ['string'], gives: 'boolean', run: (self: string, part: string) => self.startsWith(part)},
  endsWith: {takes: ['string'], gives: 'boolean', run: (self: string, part: string) => self.endsWith(part)},
  matches: {takes: ['pattern'], gives: 'boolean', run: (self: string, pattern: RegExp) => pattern.test(self)},
  replace: {
    takes: ['string', 'string'],
    gives: 'string',
    run: (self: string, part: string, by: string) => self.split(part).join(by),
  },
  toLowerCase: {takes: [], gives: 'string', run: (self: string) => self.toLowerCase()},
  toUpperCase: {takes: [], gives: 'string', run: (self: string) => self.toUpperCase()},
}
