import {demoWith} from '../journeys/phone.ts'
import type {Json} from '../server/records.ts'
import {schoolID} from '../server/seeds/school.ts'

const members = 1000
const messages = 150

/** The demo school with a thousand more members, whose inboxes contain many messages. */
export function largeSchool() {
  const entry = (n: number): Json => ({
    title: `News of day ${n}`,
    body: `What happens on day ${n}, what to bring, and whom to ask about it. The office is open until four.`,
    timestamp: new Date(Date.UTC(2024, 0, 1 + n)).toISOString(),
    notificationDetails: `news${n}`,
  })
  const inbox = Object.fromEntries(
    Array.from({length: messages}, (_, n) => [`-N${String(n).padStart(18, '0')}`, entry(n)]),
  )
  const changes = Array.from({length: members}, (_, n): [string, Json] => [
    `/apps/${schoolID}/users/parent${String(n).padStart(22, '0')}`,
    {
      email: `parent${n}@example.org`,
      firstName: `Parent ${n}`,
      lastName: 'Hill',
      type: 'parent',
      createdAtTimestamp: new Date(Date.UTC(2024, 0, 1)).toISOString(),
      devices: {phone: {platformOS: 'ios', pushToken: `token${n}`, lastUsedAtTimestamp: '2026-01-01T08:00:00.000Z'}},
      notifications: {all: inbox, preferences: {receivePushNotifications: true, receiveEmailForAll: true}},
    },
  ])
  return demoWith(Object.fromEntries(changes))
}
