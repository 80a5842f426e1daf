import dayjs from 'dayjs'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import {scannerPermission} from '#/device/CodeScanner'
import {haptics} from '#/device/haptics'
import {fetchNetworkState} from '#/device/network'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import type {AlertContent} from '#/ui/AlertModal'
import {build} from '#build/build'
import {builtInResorts, byID, type Resort} from './resorts'
import {type Sign, understand} from './scan'
import {isSameSkiDay, skiDay} from './skiDay'
import {
  findCheckIn,
  findLap,
  forgetLap,
  forgetVisit,
  keepCheckIn,
  keepLap,
  type Waiting,
  waitingCheckIns,
  waitingClimbs,
} from './stored'

/** Nothing but its id is known of a resort that the organisation doesn't list. */
type CheckIn = {id: string; resort: Resort; time: string}

const passholderAccountTypes = ['member', 'staff']
const cameraNotice = 'This app accesses your camera to scan posted QR codes. We will not store or transmit image data.'

/** Resolves whether the answers are through. */
const send = async (form: string, answers: string[]) => {
  const sent = await Util.fillStaticGoogleForm(form, answers)
  return typeof sent !== 'string'
}

async function readTab<Row extends {ID?: string}>(tab: string) {
  const rows = (await Util.fetchGoogleSheetData(build.resortSpreadsheetID, tab)) as Row[]
  // With no resort known, the check-ins that wait would count as made at none.
  if (!rows.length) throw new Error(`${tab} can't be read.`)
  return byID(rows)
}

/** Somebody's day at the resorts: checked in by a posted code, lap after lap, also without the internet. */
export function useVisit(onCheckIn?: (resort: Resort, time: string) => void) {
  const [mayScan, setMayScan] = useState<boolean>()
  const [isOnline, setIsOnline] = useState(true)
  const [member, setMember] = useState<Member>()
  const [resorts, setResorts] = useState(builtInResorts)
  const [signs, setSigns] = useState<Record<string, Sign>>({})
  const [checkIn, setCheckIn] = useState<CheckIn | null>(null)
  const [lapStart, setLapStart] = useState<Sign | null>(null)
  const [waiting, setWaiting] = useState<Waiting[]>([])
  const [isInvalid, setIsInvalid] = useState(false)
  /** From the list of resorts. It goes on after a code was scanned meanwhile. */
  const [isPicking, setIsPicking] = useState(false)
  const [hasConfetti, setHasConfetti] = useState(false)
  const [alert, setAlert] = useState<AlertContent | null>(null)

  const isPassholder = passholderAccountTypes.includes(member?.type ?? '')

  const logCheckIn = (resort: Resort, who: Member = {}, offlineTime = '') =>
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

  const checkOut = () => {
    Analytics.logEvent('action_placeCheckIn_checkout')
    void forgetVisit()
    setCheckIn(null)
    setLapStart(null)
    isLocked.current = false
  }

  const flush = async (known: Record<string, Resort>, who: Member) => {
    void waitingClimbs.send(answers => send('ridgecombeVertLog', answers))
    setWaiting(
      await waitingCheckIns.send(async ([id, at]) => {
        const resort = known[id]
        return !resort || logCheckIn(resort, who, at)
      }),
    )
  }

  const tellStored = (stored: {storedPlaceID: string} | {storedSignID: string}, storedTime: string) =>
    Analytics.logEvent('action_placeCheckIn_fetchedStoredPlace', {
      ...stored,
      storedTime,
      nowDayOfYear: skiDay(Date.now()),
      storedTimeDayOfYear: skiDay(Number(storedTime)),
    })
  const restoreCheckIn = async (known: Record<string, Resort>) => {
    const stored = await findCheckIn()
    if (!stored) return
    const {id, time} = stored
    if (known !== builtInResorts) tellStored({storedPlaceID: id}, time)
    if (isSameSkiDay(time)) setCheckIn({id, resort: known[id] ?? {}, time})
    else checkOut()
  }
  const isRestored = useRef(false)
  const hasJustCome = useRef(false)
  /** Until the signs are known, whoever is on the way up sees only that their lap goes on. */
  const showLap = async () => {
    const stored = await findLap()
    if (stored && isSameSkiDay(stored.time)) setLapStart({ID: stored.id, RouteName: stored.name ?? ''})
  }
  const isReadingSigns = useRef(false)
  const restoreLap = async () => {
    if (isReadingSigns.current) return
    isReadingSigns.current = true
    const known = await readTab<Sign>('All Signs').catch(() => null)
    setTimeout(() => {
      isReadingSigns.current = false
    }, 3000)
    if (!known) return
    const stored = await findLap()
    // Together: a sign that is read before its lap is back would end it.
    setSigns(known)
    if (!stored) return
    const {id, time} = stored
    tellStored({storedSignID: id}, time)
    if (isSameSkiDay(time)) setLapStart(known[id] ?? null)
    // Whoever came while this was on its way stays.
    else if (hasJustCome.current) void forgetLap()
    else checkOut()
  }
  const loadOnline = async () => {
    const who = (await Database.fetchAllUserData()) ?? {}
    setMember(who)
    const known = await readTab<Resort>('All Locations')
    setResorts(known)
    void flush(known, who)
    await restoreCheckIn(known)
  }

  const load = async () => {
    Analytics.logEvent('view_placeCheckIn')
    if (mayScan === undefined) return
    if (!mayScan) {
      const isAccepted = await Util.alertRequestPermissions(cameraNotice)
      // Then everything loads once more, with the camera.
      if (isAccepted && (await scannerPermission.request().catch(() => false))) return setMayScan(true)
    }
    // What the device knows comes before the first code, and before all that a slow line brings.
    await Promise.all([restoreCheckIn(builtInResorts), showLap()]).catch(() => {})
    isRestored.current = true
    const {isInternetReachable} = await fetchNetworkState().catch(() => ({isInternetReachable: false}))
    setIsOnline(isInternetReachable === true)
    if (isInternetReachable) await Promise.all([loadOnline().catch(() => {}), restoreLap()])
    else setWaiting(await waitingCheckIns.find())
  }
  const loadNow = useEffectEvent(load)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new answer to the question for the camera loads anew.
  useEffect(() => void loadNow(), [mayScan])
  useEffect(() => {
    scannerPermission.granted().then(setMayScan, () => setMayScan(false))
  }, [])

  const queue = async (entry: Waiting) => setWaiting(await waitingCheckIns.add(entry))

  const logNow = async (resort: Resort, entry: Waiting) => {
    if (!(await logCheckIn(resort, member).catch(() => false))) await queue(entry)
  }

  const logLap = (sign: Sign, resort: Resort, gain?: number | null) => {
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
      gain ? String(gain) : '',
      isPassholder ? 'True' : 'False',
    ]
    const keepWaiting = () => void waitingClimbs.add(answers)
    send('ridgecombeVertLog', answers).then(isThrough => isThrough || keepWaiting(), keepWaiting)
    haptics.success()
  }

  // The camera tells of a code again and again while it is in view.
  const isLocked = useRef(false)
  const scan = (data: string, isPicked = false) => {
    if (!isRestored.current || (isLocked.current && !isPicked)) return
    isLocked.current = true
    setIsInvalid(false)
    setTimeout(() => {
      isLocked.current = false
      setIsInvalid(false)
    }, 500)
    if (isOnline) {
      Analytics.logEvent('action_placeCheckIn_scannedQRCode', {data, userIsCheckedIn: checkIn !== null})
    }

    const found = understand(data, {isOnline, resorts, signs, here: checkIn?.id ?? null, lapStart})
    // The line was lost while they were read: whoever stands at a sign needs them now.
    const lacksSigns = isOnline && Object.keys(signs).length === 0
    if (lacksSigns) void restoreLap()
    if (!found) return setIsInvalid(!lacksSigns)
    const {resort, resortID, checksIn, lap} = found
    const now = String(Date.now())

    if (checksIn) {
      setCheckIn({id: resortID, resort, time: now})
      const entry: Waiting = [resortID, now, Firebase.getUserID() ?? '']
      if (isOnline) void logNow(resort, entry)
      else void queue(entry)
      void keepCheckIn(resortID, resort, now)
      onCheckIn?.(resort, now)
      hasJustCome.current = true
      setHasConfetti(true)
      setTimeout(() => haptics.success(), 1000)
    }
    if (lap && 'begins' in lap) {
      setLapStart(lap.begins)
      void keepLap(lap.begins, now)
      logLap(lap.begins, resort)
    }
    if (lap && 'ends' in lap) {
      if (lap.gain !== null) {
        logLap(lap.ends, resort, lap.gain)
        setAlert({
          title: `Vertical Gain Logged! ${Util.randomCelebratoryEmoji()}`,
          message: `You gained ${lap.gain} feet on ${lap.ends.RouteName}. Great work! Check out your "My Stats" screen to see your progress.`,
        })
      }
      setLapStart(null)
      void forgetLap()
    }
  }

  return {
    mayScan,
    isOnline,
    member,
    isPassholder,
    checkIn,
    lapStart,
    waiting,
    isInvalid,
    isPicking,
    setIsPicking,
    hasConfetti,
    alert,
    setAlert,
    scan,
    checkOut,
    /** Looks for the internet again, and goes on with it. */
    async checkInternet() {
      const {isInternetReachable} = await fetchNetworkState().catch(() => ({isInternetReachable: false}))
      if (isInternetReachable) await load()
    },
  }
}

export type Visit = ReturnType<typeof useVisit>
