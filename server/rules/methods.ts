import {Branch} from '../database/node.ts'
import type {Snapshot} from './snapshot.ts'

/** Type of an expression. The type of a "value" is known only when the rule runs. */
export type Kind = 'boolean' | 'number' | 'string' | 'value' | 'snapshot' | 'pattern' | 'list'

/** A method of the rule language, with the types of its parameters and its result. */
export type Method = {parameters: Kind[]; returns: Kind; run(self: never, ...given: never[]): unknown}

export const snapshotMethods: Record<string, Method> = {
  // For a node with children, this returns a new object, which isn't equal to anything: rules can't compare such nodes.
  val: {parameters: [], returns: 'value', run: ({node}: Snapshot) => (node instanceof Branch ? {} : node)},
  exists: {parameters: [], returns: 'boolean', run: ({node}: Snapshot) => node !== null},
  isString: {parameters: [], returns: 'boolean', run: ({node}: Snapshot) => typeof node === 'string'},
  isNumber: {parameters: [], returns: 'boolean', run: ({node}: Snapshot) => typeof node === 'number'},
  isBoolean: {parameters: [], returns: 'boolean', run: ({node}: Snapshot) => typeof node === 'boolean'},
  parent: {parameters: [], returns: 'snapshot', run: (self: Snapshot) => self.parent()},
  child: {parameters: ['string'], returns: 'snapshot', run: (self: Snapshot, path: string) => self.child(path)},
  hasChild: {parameters: ['string'], returns: 'boolean', run: (self: Snapshot, path: string) => self.has(path)},
  hasChildren: {parameters: [], returns: 'boolean', run: ({node}: Snapshot) => node instanceof Branch},
}

/** `hasChildren` with a list: whether all of these children exist. */
export const hasAllChildrenMethod: Method = {
  parameters: ['list'],
  returns: 'boolean',
  run: (self: Snapshot, paths: string[]) => paths.every(path => self.has(path)),
}

export const textMethods: Record<string, Method> = {
  contains: {parameters: ['string'], returns: 'boolean', run: (self: string, part: string) => self.includes(part)},
  beginsWith: {parameters: ['string'], returns: 'boolean', run: (self: string, part: string) => self.startsWith(part)},
  endsWith: {parameters: ['string'], returns: 'boolean', run: (self: string, part: string) => self.endsWith(part)},
  matches: {parameters: ['pattern'], returns: 'boolean', run: (self: string, pattern: RegExp) => pattern.test(self)},
  replace: {
    parameters: ['string', 'string'],
    returns: 'string',
    run: (self: string, part: string, by: string) => self.split(part).join(by),
  },
  toLowerCase: {parameters: [], returns: 'string', run: (self: string) => self.toLowerCase()},
  toUpperCase: {parameters: [], returns: 'string', run: (self: string) => self.toUpperCase()},
}
