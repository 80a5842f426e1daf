import {type ComponentType, lazy} from 'react'

/** A screen whose code comes with its first visit. */
export const load = <Name extends string, Props>(
  module: () => Promise<{[Key in Name]: ComponentType<Props>}>,
  name: Name,
) => lazy(async () => ({default: (await module())[name]}))
