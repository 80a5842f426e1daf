import {everySecond} from '../rounds.ts'
import {apps} from './apps.ts'
import {chats, tellOfLines} from './chats.ts'
import type {Endpoints} from './contract.ts'
import {everyone} from './everyone.ts'
import {feeds} from './feeds.ts'
import {forms} from './forms.ts'
import {invitations} from './invitations.ts'
import {joining, settleClaims} from './joining.ts'
import {notifications} from './notifications.ts'
import {relayAnnouncements} from './partner/announcements.ts'
import {partner} from './partner.ts'
import {payments} from './payments.ts'
import {phone} from './phone.ts'
import {scheduling, sendDue} from './scheduling.ts'
import {staff} from './staff.ts'
import {writing} from './writing.ts'

/** The cloud API, by endpoint name. */
export const endpoints: Required<Endpoints> = {
  ...apps,
  ...joining,
  ...invitations,
  ...everyone,
  ...notifications,
  ...scheduling,
  ...chats,
  ...feeds,
  ...forms,
  ...phone,
  ...writing,
  ...staff,
  ...payments,
  ...partner,
}

export const background = [sendDue, tellOfLines, relayAnnouncements, settleClaims].map(everySecond)
