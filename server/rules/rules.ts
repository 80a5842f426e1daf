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
  wildcard: {name: string; ruleNode: RuleNode} | null
  /** Whether there is a validation here or below. */
  hasValidation: boolean
}

/** Reads the file with the access rules of the hosted database. */
export function readRules(file: URL): Access {
  try {
    return compileRules(JSON.parse(readFileSync(file, 'utf8')).rules)
  } catch (error) {
    throw new StartError(`The access rules can't be read. ${error instanceof Error ? error.message : ''}`)
  }
}

export function compileRules(definition: Json): Access {
  const top = ruleNodeFrom(definition, 'rules', [])

  const mayWriteAt = (keys: string[], scope: Scope) => {
    let granted = false
    let depth = -1
    let last = top
    for (const ruleNode of nodesAlong(top, keys, scope)) {
      granted ||= ruleNode.write?.(scope) === true
      if (!isValid(ruleNode, scope)) return false
      last = ruleNode
      depth++
    }
    // A path without rules of its own has none below it either, so there is nothing more to validate.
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
      const ruleNodes = [...nodesAlong(top, keys, scopeOf(null, null, null, 0))]
      return ruleNodes[keys.length]?.indexes.includes(orderedBy) ?? false
    },
  }
}

function ruleNodeFrom(definition: Json | undefined, path: string, names: string[]): RuleNode {
  if (typeof definition !== 'object' || definition === null || Array.isArray(definition)) {
    throw new Error(`${path} isn't a record of rules.`)
  }
  const {'.read': read, '.write': write, '.validate': validate, '.indexOn': indexes = [], ...children} = definition
  const ruleNode: RuleNode = {
    read: ruleFrom(read, `${path}/.read`, names),
    write: ruleFrom(write, `${path}/.write`, names),
    validate: ruleFrom(validate, `${path}/.validate`, names),
    indexes: [indexes].flat().map(String),
    children: new Map(),
    wildcard: null,
    hasValidation: validate !== undefined,
  }
  for (const [key, value] of Object.entries(children)) {
    const at = `${path}/${key}`
    if (key.startsWith('.')) throw new Error(`${at} isn't a kind of rule.`)
    const isPathVariable = key.startsWith('$')
    if (isPathVariable && (ruleNode.wildcard || names.includes(key)))
      throw new Error(`${at} is a second path variable at this level, or repeats a name.`)
    const below = ruleNodeFrom(value, at, isPathVariable ? [...names, key] : names)
    if (isPathVariable) ruleNode.wildcard = {name: key, ruleNode: below}
    else ruleNode.children.set(key, below)
    ruleNode.hasValidation ||= below.hasValidation
  }
  return ruleNode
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

/**
 * Yields the rules of each path from the root down to `keys`, as far as there are any. `scope` moves along: its `data`
 * and `newData` are always those of the yielded path.
 */
function* nodesAlong(top: RuleNode, keys: string[], scope: Scope): Generator<RuleNode> {
  let ruleNode: RuleNode | null = top
  yield ruleNode
  for (const key of keys) {
    ruleNode = enterChild(ruleNode, key, scope)
    if (!ruleNode) return
    yield ruleNode
  }
}

/** Moves `scope` to a child, and returns the rules there. */
function enterChild(ruleNode: RuleNode, key: string, scope: Scope): RuleNode | null {
  scope.data = scope.data.at(key)
  scope.newData = scope.newData.at(key)
  const own = ruleNode.children.get(key)
  if (own || !ruleNode.wildcard) return own ?? null
  scope.names[ruleNode.wildcard.name] = key
  return ruleNode.wildcard.ruleNode
}

/** Removing a value requires no validation. */
const isValid = ({validate}: RuleNode, scope: Scope) => !validate || scope.newData.node === null || validate(scope)

function isValidBelow(ruleNode: RuleNode, scope: Scope): boolean {
  const {data, newData} = scope
  if (!ruleNode.hasValidation || !(newData.node instanceof Branch)) return true
  for (const [key] of newData.node.entries()) {
    Object.assign(scope, {data, newData})
    const next = enterChild(ruleNode, key, scope)
    if (next?.hasValidation && !(isValid(next, scope) && isValidBelow(next, scope))) return false
  }
  return true
}
