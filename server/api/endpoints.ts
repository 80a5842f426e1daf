import {apps} from './apps.ts'
import {chats} from './chats.ts'
import type {Background, Endpoints} from './contract.ts'
import {everyone} from './everyone.ts'
import {feeds} from './feeds.ts'
import {invitations} from './invitations.ts'
import {joining, settleClaims} from './joining.ts'
import {notifications} from './notifications.ts'
import {partner} from './partner.ts'
import {payments} from './payments.ts'
import {phone} from './phone.ts'
import {scheduling, sendOnTime} from './scheduling.ts'
import {staff} from './staff.ts'
import {writing} from './writing.ts'

/** The cloud API, by endpoint name. */
export const endpoints: Endpoints = {
  ...apps,
  ...joining,
  ...invitations,
  ...everyone,
  ...notifications,
  ...scheduling,
  ...chats,
  ...feeds,
  ...phone,
  ...writing,
  ...staff,
  ...payments,
  ...partner,
}

export const background: Background[] = [sendOnTime, settleClaims]
