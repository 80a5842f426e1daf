import dayjs from 'dayjs'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import type {Resort} from './resorts'
import type {Sign} from './scan'
import {type PendingCheckIn, pendingCheckIns, pendingClimbs} from './stored'

// Sends check-ins and climbs to the organisation. Those that can't be sent are stored on the device.

const passholderAccountTypes = ['member', 'staff']

export const isPassholder = (member?: Member) => passholderAccountTypes.includes(member?.type ?? '')

/** Resolves to whether the answers were sent. */
const send = async (form: string, answers: string[]) => {
  const sent = await Util.fillStaticGoogleForm(form, answers)
  return typeof sent !== 'string'
}

const sendCheckIn = (resort: Resort, who: Member = {}, offlineTime = '') =>
  send('ridgecombeCheckIn', [
    fullName(who),
    who.email ?? '',
    'Checked in',
    resort.Name || 'UNKNOWN',
    Firebase.getUserID() ?? '',
    resort.ID ?? '',
    resort.RidgecombeStatus ?? '',
    offlineTime && dayjs(Number(offlineTime)).format('M/D/YYYY H:mm:ss'),
  ])

const sendClimb = (answers: string[]) => send('ridgecombeVertLog', answers)

/** Sends a check-in. If that fails, it is stored, and this resolves to all pending check-ins; otherwise to null. */
export async function logCheckIn(id: string, resort: Resort, time: string, isOnline: boolean, who?: Member) {
  const entry: PendingCheckIn = [id, time, Firebase.getUserID() ?? '']
  const isThrough = isOnline && (await sendCheckIn(resort, who).catch(() => false))
  return isThrough ? null : pendingCheckIns.add(entry)
}

export async function logClimb(sign: Sign, resort: Resort, who?: Member, gain?: number) {
  const answers = [
    Firebase.getUserID() ?? '',
    fullName(who),
    who?.email ?? '',
    resort.Name || 'UNKNOWN',
    resort.ID || 'UNKNOWN',
    sign.ID ?? '',
    sign.RouteName || 'UNKNOWN',
    sign.RouteID ?? '',
    sign.Elevation ?? '',
    sign.Side === 'Finish' ? 'Finish' : 'Start',
    gain ? String(gain) : '',
    isPassholder(who) ? 'True' : 'False',
  ]
  if (!(await sendClimb(answers).catch(() => false))) await pendingClimbs.add(answers)
}

/** Sends everything that is pending. Resolves to the check-ins that still are. */
export function sendPending(resorts: Record<string, Resort>, who: Member) {
  void pendingClimbs.send(sendClimb)
  return pendingCheckIns.send(async ([id, time]) => {
    const resort = resorts[id]
    return !resort || sendCheckIn(resort, who, time)
  })
}
