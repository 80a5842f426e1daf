import {mismatch} from './snapshot.ts'

/** A binary operator in an access rule. */
type Operator = {
  /** Higher levels bind more strongly. */
  level: number
  /** Type of the result. "value" means that the type is known only when the rule runs. */
  returns: 'boolean' | 'number' | 'value'
  run(a: unknown, b: unknown): unknown
}

const isText = (value: unknown) => typeof value === 'string'
const isNumber = (value: unknown) => typeof value === 'number'

const equal: Operator = {level: 1, returns: 'boolean', run: (a, b) => a === b}
const unequal: Operator = {level: 1, returns: 'boolean', run: (a, b) => a !== b}

/** Compares two numbers, two texts or two nulls. Other comparisons are errors, such as that of null with a number. */
const order = (run: (a: number, b: number) => boolean): Operator => ({
  level: 2,
  returns: 'boolean',
  run(a, b) {
    if ((isNumber(a) && isNumber(b)) || (isText(a) && isText(b)) || (a === null && b === null)) {
      return run(a as number, b as number)
    }
    throw mismatch
  },
})

const calculate = (level: number, run: (a: number, b: number) => number): Operator => ({
  level,
  returns: 'number',
  run(a, b) {
    if (typeof a === 'number' && typeof b === 'number') return run(a, b)
    throw mismatch
  },
})

export const operators: Record<string, Operator> = {
  '==': equal,
  '===': equal,
  '!=': unequal,
  '!==': unequal,
  '<': order((a, b) => a < b),
  '<=': order((a, b) => a <= b),
  '>': order((a, b) => a > b),
  '>=': order((a, b) => a >= b),
  '+': {
    level: 3,
    returns: 'value',
    run(a, b) {
      if (typeof a === 'number' && typeof b === 'number') return a + b
      if ((isText(a) || isNumber(a)) && (isText(b) || isNumber(b))) return `${a}${b}`
      throw mismatch
    },
  },
  '-': calculate(3, (a, b) => a - b),
  '*': calculate(4, (a, b) => a * b),
  '/': calculate(4, (a, b) => a / b),
  '%': calculate(4, (a, b) => a % b),
}
