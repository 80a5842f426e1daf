import type {Endpoints} from './contract.ts'
import {connecting} from './partner/connecting.ts'
import {families} from './partner/families.ts'
import {proxy} from './partner/proxy.ts'
import {schoolLife} from './partner/schoolLife.ts'

/** What an app does with the school at Wrenfield that it is connected to. */
export const partner = {
  ...connecting,
  ...families,
  ...schoolLife,
  ...proxy,
} satisfies Endpoints
