import dayjs from 'dayjs'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import type {Resort} from './resorts'
import type {Sign} from './scan'
import {type PendingCheckIn, pendingCheckIns, pendingClimbs} from './stored'

// Sends members' check-ins at ski resorts, and their climbs there, to the organisation whose app this is. Members scan
// one sign where a climb starts and another where it ends. What can't be sent is stored on the device.

const passholderAccountTypes = ['member', 'staff']

export const isPassholder = (member?: Member) => passholderAccountTypes.includes(member?.type ?? '')

/**
 * Sends answers to one of the organisation's forms. Resolves to false if this build has no such form, and rejects if
 * sending fails.
 */
const submitForm = async (form: string, answers: string[]) => {
  const result = await Util.fillStaticGoogleForm(form, answers)
  // A string is an error message.
  return typeof result !== 'string'
}

/** `offlineTime` is only for check-ins that were stored on the device: the time when the member checked in. */
const sendCheckIn = (resort: Resort, member: Member = {}, offlineTime = '') =>
  submitForm('ridgecombeCheckIn', [
    fullName(member),
    member.email ?? '',
    'Checked in',
    resort.Name || 'UNKNOWN',
    Firebase.getUserID() ?? '',
    resort.ID ?? '',
    resort.RidgecombeStatus ?? '',
    offlineTime && dayjs(Number(offlineTime)).format('M/D/YYYY H:mm:ss'),
  ])

const sendClimb = (answers: string[]) => submitForm('ridgecombeVertLog', answers)

/**
 * Sends a check-in and resolves to null. If it can't be sent, it is stored on the device, and this resolves to all
 * of the user's check-ins that are pending there.
 */
export async function reportCheckIn(
  resortID: string,
  resort: Resort,
  time: string,
  isOnline: boolean,
  member?: Member,
) {
  const entry: PendingCheckIn = [resortID, time, Firebase.getUserID() ?? '']
  const isSent = isOnline && (await sendCheckIn(resort, member).catch(() => false))
  return isSent ? null : pendingCheckIns.add(entry)
}

/** Sends the start or the end of a climb. If it can't be sent, it is stored on the device. */
export async function reportClimb(sign: Sign, resort: Resort, member?: Member, elevationGain?: number) {
  const answers = [
    Firebase.getUserID() ?? '',
    fullName(member),
    member?.email ?? '',
    resort.Name || 'UNKNOWN',
    resort.ID || 'UNKNOWN',
    sign.ID ?? '',
    sign.RouteName || 'UNKNOWN',
    sign.RouteID ?? '',
    sign.Elevation ?? '',
    sign.Side === 'Finish' ? 'Finish' : 'Start',
    elevationGain ? String(elevationGain) : '',
    isPassholder(member) ? 'True' : 'False',
  ]
  if (!(await sendClimb(answers).catch(() => false))) await pendingClimbs.add(answers)
}

/** Sends what the user has pending on the device. Resolves to the check-ins that couldn't be sent. */
export function sendPendingReports(resorts: Record<string, Resort>, member: Member) {
  void pendingClimbs.send(sendClimb)
  return pendingCheckIns.send(async ([resortID, time]) => {
    const resort = resorts[resortID]
    // A check-in at a resort that doesn't exist any more is dropped.
    return !resort || sendCheckIn(resort, member, time)
  })
}
