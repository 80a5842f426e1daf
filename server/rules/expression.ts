import {hasAll, type Kind, type Method, snapshotMethods, textMethods} from './methods.ts'
import {operators} from './operators.ts'
import {mismatch, type Snapshot} from './snapshot.ts'

/** The variables that rules can use. */
export type Scope = {
  auth: object | null
  now: number
  root: Snapshot
  data: Snapshot
  newData: Snapshot
  /** Values of path variables such as $uid. */
  names: Record<string, string>
}

export type Rule = (scope: Scope) => boolean

type Run = (scope: Scope) => unknown
type Part = {kind: Kind; run: Run}

const variables: Record<string, Part> = {
  true: {kind: 'boolean', run: () => true},
  false: {kind: 'boolean', run: () => false},
  null: {kind: 'value', run: () => null},
  auth: {kind: 'value', run: scope => scope.auth},
  now: {kind: 'number', run: scope => scope.now},
  root: {kind: 'snapshot', run: scope => scope.root},
  data: {kind: 'snapshot', run: scope => scope.data},
  newData: {kind: 'snapshot', run: scope => scope.newData},
}

const word = /[$\w]+/y
const number = /\d+(\.\d+)?/y
const text = /"(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'/y
const pattern = /\/((?:[^/\\[]|\\.|\[(?:[^\]\\]|\\.)*\])+)\/(i?)/y
const symbol = /===|!==|==|!=|<=|>=|&&|\|\||[-+*/%<>!?:.,()[\]]/y

/** Compiles a rule to a function. `names` are the path variables that it can use. */
export function compile(source: string, names: string[]): Rule {
  const reader = new Reader(source, names)
  const run = reader.need('boolean', reader.choice())
  reader.end()
  return scope => {
    try {
      return run(scope) === true
    } catch (error) {
      if (error === mismatch) return false
      throw error
    }
  }
}

/** A recursive descent parser, from the weakest to the strongest operators. */
class Reader {
  readonly #source: string
  readonly #names: string[]
  #at = 0

  constructor(source: string, names: string[]) {
    this.#source = source
    this.#names = names
  }

  choice(): Part {
    const condition = this.#either()
    if (!this.#takes('?')) return condition
    const test = this.need('boolean', condition)
    const yes = this.choice()
    this.#expect(':')
    const no = this.choice()
    return {kind: yes.kind === no.kind ? yes.kind : 'value', run: scope => (test(scope) ? yes : no).run(scope)}
  }

  end(): void {
    if (this.#take(/\S/y)) throw this.#error('This is not understood')
  }

  /**
   * Requires an expression of that kind. For a "value" this is checked each time the rule runs; a value never counts as
   * a condition.
   */
  need(kind: Kind, part: Part): Run {
    if (part.kind === kind) return part.run
    if (part.kind !== 'value' || (kind !== 'string' && kind !== 'number')) throw this.#error(`This is no ${kind}`)
    return scope => {
      const value = part.run(scope)
      if (kind === 'string' ? typeof value === 'string' : typeof value === 'number') return value
      throw mismatch
    }
  }

  #either(): Part {
    const left = this.#both()
    if (!this.#takes('||')) return left
    const [a, b] = [this.need('boolean', left), this.need('boolean', this.#either())]
    return {kind: 'boolean', run: scope => a(scope) || b(scope)}
  }

  #both(): Part {
    const left = this.#operation(1)
    if (!this.#takes('&&')) return left
    const [a, b] = [this.need('boolean', left), this.need('boolean', this.#both())]
    return {kind: 'boolean', run: scope => a(scope) && b(scope)}
  }

  #operation(level: number): Part {
    if (level > 4) return this.#unary()
    let left = this.#operation(level + 1)
    for (;;) {
      const signs = Object.keys(operators).filter(sign => operators[sign]?.level === level)
      const operator = operators[this.#takes(...signs) ?? '']
      if (!operator) return left
      const [a, b] = [this.#plain(left), this.#plain(this.#operation(level + 1))]
      left = {kind: operator.gives, run: scope => operator.run(a(scope), b(scope))}
    }
  }

  #unary(): Part {
    if (this.#takes('!')) {
      const part = this.need('boolean', this.#unary())
      return {kind: 'boolean', run: scope => !part(scope)}
    }
    if (this.#takes('-')) {
      const part = this.need('number', this.#unary())
      return {kind: 'number', run: scope => -(part(scope) as number)}
    }
    return this.#members(this.#single())
  }

  #single(): Part {
    if (this.#takes('(')) {
      const part = this.choice()
      this.#expect(')')
      return part
    }
    if (this.#takes('[')) return this.#list()
    const expression = this.#take(pattern)
    if (expression) {
      if (/\((\||\))|\|(\||\)|$)/.test(expression[1] ?? '')) throw this.#error('This choice is empty')
      const value = new RegExp(expression[1] ?? '', expression[2])
      return {kind: 'pattern', run: () => value}
    }
    const quoted = this.#take(text)?.[0]
    if (quoted) {
      const value = unquote(quoted)
      return {kind: 'string', run: () => value}
    }
    const digits = this.#take(number)?.[0]
    if (digits) return {kind: 'number', run: () => Number(digits)}
    const name = this.#take(word)?.[0] ?? ''
    if (this.#names.includes(name)) return {kind: 'string', run: scope => scope.names[name]}
    if (!Object.hasOwn(variables, name)) throw this.#error(`"${name}" is not known here`)
    return variables[name] as Part
  }

  #list(): Part {
    const parts: Run[] = []
    do parts.push(this.need('string', this.choice()))
    while (this.#takes(','))
    this.#expect(']')
    return {kind: 'list', run: scope => parts.map(part => part(scope))}
  }

  #members(part: Part): Part {
    if (this.#takes('[')) {
      const key = this.need('string', this.choice())
      this.#expect(']')
      return this.#members({kind: 'value', run: scope => property(part.run(scope), key(scope) as string)})
    }
    if (!this.#takes('.')) return part
    const name = this.#take(word)?.[0] ?? ''
    if (this.#takes('(')) return this.#members(this.#call(part, name))
    if (part.kind !== 'value' && !(part.kind === 'string' && name === 'length')) throw this.#error(`No "${name}" here`)
    return this.#members({kind: 'value', run: scope => property(part.run(scope), name)})
  }

  #call(part: Part, name: string): Part {
    const given: Part[] = []
    if (!this.#takes(')')) {
      do given.push(this.choice())
      while (this.#takes(','))
      this.#expect(')')
    }
    const methods: Record<string, Method> = part.kind === 'snapshot' ? snapshotMethods : textMethods
    const method = name === 'hasChildren' && given.length > 0 ? hasAll : Object.hasOwn(methods, name) && methods[name]
    if (!method || method.takes.length !== given.length) throw this.#error(`"${name}" can't be called like this`)
    const self = this.need(part.kind === 'snapshot' ? 'snapshot' : 'string', part)
    const parts = given.map((one, index) => this.need(method.takes[index] as Kind, one))
    const run = method.run as (self: unknown, ...given: unknown[]) => unknown
    return {kind: method.gives, run: scope => run(self(scope), ...parts.map(one => one(scope)))}
  }

  /** An operand: anything except snapshots, patterns and lists. */
  #plain({kind, run}: Part): Run {
    if (kind === 'snapshot' || kind === 'pattern' || kind === 'list') throw this.#error(`A ${kind} has no value`)
    return run
  }

  #take(token: RegExp): RegExpExecArray | null {
    while (/\s/.test(this.#source[this.#at] ?? '')) this.#at++
    token.lastIndex = this.#at
    const found = token.exec(this.#source)
    if (found) this.#at = token.lastIndex
    return found
  }

  #takes(...wanted: string[]): string | null {
    const before = this.#at
    const found = this.#take(symbol)?.[0]
    if (found && wanted.includes(found)) return found
    this.#at = before
    return null
  }

  #expect(wanted: string): void {
    if (!this.#takes(wanted)) throw this.#error(`"${wanted}" is missing`)
  }

  #error(message: string): SyntaxError {
    return new SyntaxError(`${message}, at character ${this.#at + 1} of: ${this.#source}`)
  }
}

const unquote = (quoted: string): string =>
  JSON.parse(
    quoted[0] === '"'
      ? quoted
      : `"${quoted
          .slice(1, -1)
          .replaceAll("\\'", "'")
          .replace(/(?<!\\)"/g, '\\"')}"`,
  )

/** A field of `auth`, or the length of a text. Null if it is missing. */
function property(value: unknown, name: string): unknown {
  if (typeof value === 'string') return name === 'length' ? value.length : null
  if (typeof value !== 'object' || value === null || !Object.hasOwn(value, name)) return null
  return value[name as keyof typeof value]
}
