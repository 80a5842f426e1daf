/** Values by their places in a tree. */
export class Places<Value> {
  readonly #below = new Map<string, Places<Value>>()
  #value: Value | undefined

  /** What has been set below that place goes. */
  set(keys: string[], value: Value | undefined): void {
    let place: Places<Value> = this
    for (const key of keys) {
      const next = place.#below.get(key) ?? new Places<Value>()
      place.#below.set(key, next)
      place = next
    }
    place.#below.clear()
    place.#value = value
  }

  *all(): Generator<Value> {
    if (this.#value !== undefined) yield this.#value
    for (const place of this.#below.values()) yield* place.all()
  }

  /** Without what lies below another one. */
  *highest(): Generator<Value> {
    if (this.#value !== undefined) yield this.#value
    else for (const place of this.#below.values()) yield* place.highest()
  }
}
