import {readFileSync} from 'node:fs'
import type {User} from '../accounts.ts'
import type {Access} from '../database/access.ts'
import {Branch, type Node} from '../database/node.ts'
import type {Json} from '../records.ts'
import {StartError} from '../startError.ts'
import {compile, type Rule, type Scope} from './expression.ts'
import {Snapshot} from './snapshot.ts'

/** The rules for one path. */
type RuleNode = {
  read: Rule | null
  write: Rule | null
  validate: Rule | null
  indexes: string[]
  children: Map<string, RuleNode>
  /** Rules for all other children. `name` is the path variable for their key, such as $uid. */
  wildcard: {name: string; place: RuleNode} | null
  /** Whether there is a validation here or below. */
  hasValidation: boolean
}

/** Reads the file with the access rules of the hosted database. */
export function readRules(file: URL): Access {
  try {
    return accessBy(JSON.parse(readFileSync(file, 'utf8')).rules)
  } catch (error) {
    throw new StartError(`The access rules can't be read. ${error instanceof Error ? error.message : ''}`)
  }
}

export function accessBy(definition: Json): Access {
  const top = ruleNodeFrom(definition, 'rules', [])

  const mayWriteAt = (keys: string[], scope: Scope) => {
    let granted = false
    let depth = -1
    let last = top
    for (const place of nodesAlong(top, keys, scope)) {
      granted ||= place.write?.(scope) === true
      if (!isValid(place, scope)) return false
      last = place
      depth++
    }
    // Without rules for the whole path, there are none below it either.
    return granted && (depth < keys.length || isValidBelow(last, scope))
  }

  return {
    mayRead(user, root, keys) {
      const scope = scopeOf(user, root, root, Date.now())
      for (const {read} of nodesAlong(top, keys, scope)) if (read?.(scope)) return true
      return false
    },
    mayWrite: (user, before, after, writes, now) =>
      writes.every(({keys}) => mayWriteAt(keys, scopeOf(user, before, after, now))),
    hasIndex(keys, {orderedBy}) {
      if (orderedBy === null || orderedBy === '.key') return true
      const places = [...nodesAlong(top, keys, scopeOf(null, null, null, 0))]
      return places[keys.length]?.indexes.includes(orderedBy) ?? false
    },
  }
}

function ruleNodeFrom(definition: Json | undefined, path: string, names: string[]): RuleNode {
  if (typeof definition !== 'object' || definition === null || Array.isArray(definition)) {
    throw new Error(`${path} isn't a record of rules.`)
  }
  const {'.read': read, '.write': write, '.validate': validate, '.indexOn': indexes = [], ...places} = definition
  const place: RuleNode = {
    read: ruleFrom(read, `${path}/.read`, names),
    write: ruleFrom(write, `${path}/.write`, names),
    validate: ruleFrom(validate, `${path}/.validate`, names),
    indexes: [indexes].flat().map(String),
    children: new Map(),
    wildcard: null,
    hasValidation: validate !== undefined,
  }
  for (const [key, value] of Object.entries(places)) {
    const at = `${path}/${key}`
    if (key.startsWith('.')) throw new Error(`${at} isn't a kind of rule.`)
    const isPathVariable = key.startsWith('$')
    if (isPathVariable && (place.wildcard || names.includes(key)))
      throw new Error(`${at} is a second path variable at this level, or repeats a name.`)
    const below = ruleNodeFrom(value, at, isPathVariable ? [...names, key] : names)
    if (isPathVariable) place.wildcard = {name: key, place: below}
    else place.children.set(key, below)
    place.hasValidation ||= below.hasValidation
  }
  return place
}

function ruleFrom(value: Json | undefined, path: string, names: string[]): Rule | null {
  if (value === undefined) return null
  if (typeof value === 'boolean') return () => value
  try {
    return compile(String(value), names)
  } catch (error) {
    throw new Error(`${path}: ${error instanceof Error ? error.message : error}`)
  }
}

function scopeOf(user: User | null, before: Node, after: Node, now: number): Scope {
  const root = new Snapshot(before)
  const auth = user && {uid: user.uid, provider: 'password', token: user.claims}
  return {auth, now, root, data: root, newData: after === before ? root : new Snapshot(after), names: {}}
}

/** Yields the rules from the root down to a path, as far as there are any. Moves `scope` to the path of each. */
function* nodesAlong(top: RuleNode, keys: string[], scope: Scope): Generator<RuleNode> {
  let place: RuleNode | null = top
  yield place
  for (const key of keys) {
    place = enterChild(place, key, scope)
    if (!place) return
    yield place
  }
}

/** Moves `scope` to a child, and returns the rules there. */
function enterChild(place: RuleNode, key: string, scope: Scope): RuleNode | null {
  scope.data = scope.data.at(key)
  scope.newData = scope.newData.at(key)
  const own = place.children.get(key)
  if (own || !place.wildcard) return own ?? null
  scope.names[place.wildcard.name] = key
  return place.wildcard.place
}

/** Removing a value requires no validation. */
const isValid = ({validate}: RuleNode, scope: Scope) => !validate || scope.newData.node === null || validate(scope)

function isValidBelow(place: RuleNode, scope: Scope): boolean {
  const {data, newData} = scope
  if (!place.hasValidation || !(newData.node instanceof Branch)) return true
  for (const [key] of newData.node.entries()) {
    Object.assign(scope, {data, newData})
    const next = enterChild(place, key, scope)
    if (next?.hasValidation && !(isValid(next, scope) && isValidBelow(next, scope))) return false
  }
  return true
}
