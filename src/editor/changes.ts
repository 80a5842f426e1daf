/** The fields that differ; those that are gone are undefined. */
export const changes = <Fields extends object>(before: Fields, after: Fields): Partial<Fields> =>
  Object.fromEntries(
    Object.keys({...before, ...after})
      .map(field => field as keyof Fields)
      .filter(field => JSON.stringify(before[field]) !== JSON.stringify(after[field]))
      .map(field => [field, after[field]]),
  ) as Partial<Fields>
