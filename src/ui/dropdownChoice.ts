export type DropdownItem = {value: string; text?: string | null}

const other: DropdownItem = {text: 'Other', value: '~OTHER~'}

/** What a select field offers and shows. A value that is no option may be somebody's own answer. */
export function dropdownChoice(items: DropdownItem[], value: string | null | undefined, allowOther?: boolean) {
  const options = allowOther ? [...items, other] : items
  const chosen = options.find(option => option.value === value)
  const isForeign = !chosen && Boolean(value)
  const isOther = Boolean(allowOther && (isForeign || chosen?.value === other.value))
  return {
    options,
    chosen,
    isOther,
    shownText: isOther ? other.text : isForeign ? '(other)' : chosen?.text,
    ownText: value && value !== other.value ? value : '',
  }
}

/** Long texts are searched for rather than listed. */
export function textsAreLong(items: DropdownItem[]) {
  const lengths = items.map(({text}) => text?.length ?? 0)
  const mean = lengths.reduce((sum, length) => sum + length, 0) / (lengths.length || 1)
  return Math.max(0, ...lengths) > 120 || mean > 40
}
