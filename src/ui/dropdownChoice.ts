import {normalizeForSearch} from '#/core/text'

export type DropdownItem<Value = unknown> = {value: Value; text?: string | null}

const other = {text: 'Other', value: '~OTHER~'}

/** Values may be records, which are compared by their content. */
const isSame = (one: unknown, another: unknown) =>
  one === another || (one instanceof Object && JSON.stringify(one) === JSON.stringify(another))

/** The options and the displayed text of a dropdown. With `allowOther`, a value that isn't an option is free text. */
export function dropdownChoice(items: readonly DropdownItem[], value: unknown, allowOther?: boolean) {
  const options = allowOther ? [...items, other] : items
  const selected = options.find(option => isSame(option.value, value))
  const isUnlisted = !selected && value !== undefined && value !== null && value !== ''
  const isOther = Boolean(allowOther && (isUnlisted || selected?.value === other.value))
  return {
    options,
    selected,
    isOther,
    shownText: isOther ? other.text : isUnlisted ? '(other)' : selected?.text,
    storedFreeText: typeof value === 'string' && value !== other.value ? value : '',
  }
}

/** The value for free text. An empty text still counts as "Other". */
export const valueOfFreeText = (text: string) => text || other.value

/** If the options are long texts, the user searches for them instead of scrolling a list. */
export function hasLongTexts(items: readonly DropdownItem[]) {
  const lengths = items.map(({text}) => text?.length ?? 0)
  const mean = lengths.reduce((sum, length) => sum + length, 0) / (lengths.length || 1)
  return Math.max(0, ...lengths) > 120 || mean > 40
}

/**
 * The option that an entered text names: the one with exactly this text, or the only match. `matches` are the options
 * that a search for the text has found.
 */
export function findOptionByText(text: string, matches: readonly DropdownItem[]) {
  const name = normalizeForSearch(text.trim())
  return name
    ? (matches.find(option => normalizeForSearch(option.text ?? '') === name) ??
        (matches.length === 1 ? matches[0] : undefined))
    : undefined
}
