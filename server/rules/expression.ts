import {hasAllChildrenMethod, type Kind, type Method, snapshotMethods, textMethods} from './methods.ts'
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

type Evaluator = (scope: Scope) => unknown
/** A compiled expression, with its type. "value" means that the type is known only when the rule runs. */
type Expression = {kind: Kind; run: Evaluator}

const variables: Record<string, Expression> = {
  true: {kind: 'boolean', run: () => true},
  false: {kind: 'boolean', run: () => false},
  null: {kind: 'value', run: () => null},
  auth: {kind: 'value', run: scope => scope.auth},
  now: {kind: 'number', run: scope => scope.now},
  root: {kind: 'snapshot', run: scope => scope.root},
  data: {kind: 'snapshot', run: scope => scope.data},
  newData: {kind: 'snapshot', run: scope => scope.newData},
}

// The tokens of the rule language. Slashes enclose a regular expression, called a pattern here.
const word = /[$\w]+/y
const number = /\d+(\.\d+)?/y
const quotedText = /"(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'/y
const pattern = /\/((?:[^/\\[]|\\.|\[(?:[^\]\\]|\\.)*\])+)\/(i?)/y
const symbol = /===|!==|==|!=|<=|>=|&&|\|\||[-+*/%<>!?:.,()[\]]/y

/** Compiles a rule to a function. `names` are the path variables that the rule can use, such as "$uid". */
export function compile(source: string, names: string[]): Rule {
  const parser = new Parser(source, names)
  const run = parser.requireKind('boolean', parser.conditional())
  parser.expectEnd()
  return scope => {
    try {
      return run(scope) === true
    } catch (error) {
      if (error === mismatch) return false
      throw error
    }
  }
}

/**
 * A recursive descent parser. Each method parses one kind of expression, from the lowest operator precedence to the
 * highest.
 */
class Parser {
  readonly #source: string
  readonly #pathVariables: string[]
  #position = 0

  constructor(source: string, names: string[]) {
    this.#source = source
    this.#pathVariables = names
  }

  conditional(): Expression {
    const condition = this.#or()
    if (!this.#takeSymbol('?')) return condition
    const test = this.requireKind('boolean', condition)
    const yes = this.conditional()
    this.#expect(':')
    const no = this.conditional()
    return {kind: yes.kind === no.kind ? yes.kind : 'value', run: scope => (test(scope) ? yes : no).run(scope)}
  }

  expectEnd(): void {
    if (this.#takeToken(/\S/y)) throw this.#error('This is not understood')
  }

  /**
   * Throws if the expression has another type. A "value" is accepted as a string or a number, and its type is checked
   * when the rule runs. It isn't accepted as a condition.
   */
  requireKind(kind: Kind, part: Expression): Evaluator {
    if (part.kind === kind) return part.run
    if (part.kind !== 'value' || (kind !== 'string' && kind !== 'number')) throw this.#error(`This isn't a ${kind}`)
    return scope => {
      const value = part.run(scope)
      if (kind === 'string' ? typeof value === 'string' : typeof value === 'number') return value
      throw mismatch
    }
  }

  #or(): Expression {
    const left = this.#and()
    if (!this.#takeSymbol('||')) return left
    const [a, b] = [this.requireKind('boolean', left), this.requireKind('boolean', this.#or())]
    return {kind: 'boolean', run: scope => a(scope) || b(scope)}
  }

  #and(): Expression {
    const left = this.#binary(1)
    if (!this.#takeSymbol('&&')) return left
    const [a, b] = [this.requireKind('boolean', left), this.requireKind('boolean', this.#and())]
    return {kind: 'boolean', run: scope => a(scope) && b(scope)}
  }

  #binary(level: number): Expression {
    if (level > 4) return this.#unary()
    let left = this.#binary(level + 1)
    for (;;) {
      const signs = Object.keys(operators).filter(sign => operators[sign]?.level === level)
      const operator = operators[this.#takeSymbol(...signs) ?? '']
      if (!operator) return left
      const [a, b] = [this.#operand(left), this.#operand(this.#binary(level + 1))]
      left = {kind: operator.returns, run: scope => operator.run(a(scope), b(scope))}
    }
  }

  #unary(): Expression {
    if (this.#takeSymbol('!')) {
      const part = this.requireKind('boolean', this.#unary())
      return {kind: 'boolean', run: scope => !part(scope)}
    }
    if (this.#takeSymbol('-')) {
      const part = this.requireKind('number', this.#unary())
      return {kind: 'number', run: scope => -(part(scope) as number)}
    }
    return this.#memberAccess(this.#primary())
  }

  #primary(): Expression {
    if (this.#takeSymbol('(')) {
      const part = this.conditional()
      this.#expect(')')
      return part
    }
    if (this.#takeSymbol('[')) return this.#list()
    const regExp = this.#takeToken(pattern)
    if (regExp) {
      // The hosted database refuses patterns with an empty alternative, such as `(a|)`.
      if (/\((\||\))|\|(\||\)|$)/.test(regExp[1] ?? '')) throw this.#error('An alternative in this pattern is empty')
      const value = new RegExp(regExp[1] ?? '', regExp[2])
      return {kind: 'pattern', run: () => value}
    }
    const quoted = this.#takeToken(quotedText)?.[0]
    if (quoted) {
      const value = unquote(quoted)
      return {kind: 'string', run: () => value}
    }
    const digits = this.#takeToken(number)?.[0]
    if (digits) return {kind: 'number', run: () => Number(digits)}
    const name = this.#takeToken(word)?.[0] ?? ''
    if (this.#pathVariables.includes(name)) return {kind: 'string', run: scope => scope.names[name]}
    if (!Object.hasOwn(variables, name)) throw this.#error(`"${name}" is not known here`)
    return variables[name] as Expression
  }

  #list(): Expression {
    const parts: Evaluator[] = []
    do parts.push(this.requireKind('string', this.conditional()))
    while (this.#takeSymbol(','))
    this.#expect(']')
    return {kind: 'list', run: scope => parts.map(part => part(scope))}
  }

  /** Parses what follows an expression: `.name`, `['name']` and calls of methods, any number of them. */
  #memberAccess(part: Expression): Expression {
    if (this.#takeSymbol('[')) {
      const key = this.requireKind('string', this.conditional())
      this.#expect(']')
      return this.#memberAccess({kind: 'value', run: scope => property(part.run(scope), key(scope) as string)})
    }
    if (!this.#takeSymbol('.')) return part
    const name = this.#takeToken(word)?.[0] ?? ''
    if (this.#takeSymbol('(')) return this.#memberAccess(this.#call(part, name))
    if (part.kind !== 'value' && !(part.kind === 'string' && name === 'length')) throw this.#error(`No "${name}" here`)
    return this.#memberAccess({kind: 'value', run: scope => property(part.run(scope), name)})
  }

  #call(part: Expression, name: string): Expression {
    const args: Expression[] = []
    if (!this.#takeSymbol(')')) {
      do args.push(this.conditional())
      while (this.#takeSymbol(','))
      this.#expect(')')
    }
    const methods: Record<string, Method> = part.kind === 'snapshot' ? snapshotMethods : textMethods
    const method =
      name === 'hasChildren' && args.length > 0 ? hasAllChildrenMethod : Object.hasOwn(methods, name) && methods[name]
    if (!method || method.parameters.length !== args.length) throw this.#error(`"${name}" can't be called like this`)
    const self = this.requireKind(part.kind === 'snapshot' ? 'snapshot' : 'string', part)
    const parts = args.map((one, index) => this.requireKind(method.parameters[index] as Kind, one))
    const run = method.run as (self: unknown, ...args: unknown[]) => unknown
    return {kind: method.returns, run: scope => run(self(scope), ...parts.map(one => one(scope)))}
  }

  /** An operand: anything except snapshots, patterns and lists. */
  #operand({kind, run}: Expression): Evaluator {
    if (kind === 'snapshot' || kind === 'pattern' || kind === 'list') throw this.#error(`A ${kind} has no value`)
    return run
  }

  /** Reads the next token if it is of this kind. Otherwise, it reads at most spaces and returns null. */
  #takeToken(token: RegExp): RegExpExecArray | null {
    while (/\s/.test(this.#source[this.#position] ?? '')) this.#position++
    token.lastIndex = this.#position
    const match = token.exec(this.#source)
    if (match) this.#position = token.lastIndex
    return match
  }

  /** Reads the next symbol if it is one of these. Otherwise, it reads nothing and returns null. */
  #takeSymbol(...wanted: string[]): string | null {
    const before = this.#position
    const match = this.#takeToken(symbol)?.[0]
    if (match && wanted.includes(match)) return match
    this.#position = before
    return null
  }

  #expect(wanted: string): void {
    if (!this.#takeSymbol(wanted)) throw this.#error(`"${wanted}" is missing`)
  }

  #error(message: string): SyntaxError {
    return new SyntaxError(`${message}, at character ${this.#position + 1} of: ${this.#source}`)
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
