import {useEffect, useEffectEvent, useState} from 'react'
import type {Member} from '#/core/records'
import {scannerPermission} from '#/device/CodeScanner'
import {haptics} from '#/device/haptics'
import {fetchNetworkState} from '#/device/network'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {isPassholder, reportCheckIn, reportClimb, sendPendingReports} from './reports'
import {builtInResorts, type Resort} from './resorts'
import {readResorts, useSigns} from './sheets'
import {dayOfYearFrom5AM} from './skiDay'
import {findVisit, type PendingCheckIn, pendingCheckIns, saveVisit} from './stored'
import {useThrottledScan} from './useThrottledScan'
import {applyScan, isOver, lapStartOf, noVisit, type Visit} from './visit'

const cameraNotice = 'This app accesses your camera to scan posted QR codes. We will not store or transmit image data.'

const isInternetReachable = () =>
  fetchNetworkState().then(
    state => state.isInternetReachable === true,
    () => false,
  )

function logStoredVisit({checkIn, lap}: Visit) {
  const log = (stored: {storedPlaceID: string} | {storedSignID: string}, storedTime: string) =>
    Analytics.logEvent('action_placeCheckIn_fetchedStoredPlace', {
      ...stored,
      storedTime,
      nowDayOfYear: dayOfYearFrom5AM(Date.now()),
      storedTimeDayOfYear: dayOfYearFrom5AM(Number(storedTime)),
    })
  if (checkIn) log({storedPlaceID: checkIn.id}, checkIn.time)
  if (lap) log({storedSignID: lap.id}, lap.time)
}

/**
 * The member's current visit to a ski resort. Members scan QR codes to check in, and on the signs at the start and the
 * end of each climb (a "lap"). The visit is stored on the device, and reported to the organisation whose app this is.
 * Offline check-ins are reported later. Laps can be recorded only online.
 */
export function useResortVisit(onCheckIn?: (resort: Resort, time: string) => void) {
  const showDialog = useDialog()
  const [mayScan, setMayScan] = useState<boolean>()
  const [isOnline, setIsOnline] = useState(true)
  const [member, setMember] = useState<Member>()
  const [resorts, setResorts] = useState(builtInResorts)
  const {signs, readSigns} = useSigns()
  /** Undefined until it is loaded from the device. */
  const [visit, setVisit] = useState<Visit>()
  const [unsentCheckIns, setUnsentCheckIns] = useState<PendingCheckIn[]>([])
  const [hasConfetti, setHasConfetti] = useState(false)

  const updateVisit = (newVisit: Visit) => {
    setVisit(newVisit)
    void saveVisit(newVisit)
  }

  const handleCode = (currentVisit: Visit, code: string) => {
    if (isOnline) {
      Analytics.logEvent('action_placeCheckIn_scannedQRCode', {
        data: code,
        userIsCheckedIn: currentVisit.checkIn !== null,
      })
    }
    // The signs are loaded again if that failed before, since scanning needs them.
    const lacksSigns = isOnline && Object.keys(signs).length === 0
    if (lacksSigns) void readSigns()

    const time = String(Date.now())
    const scan = applyScan(currentVisit, code, {isOnline, resorts, signs}, time)
    // Without the signs, nobody knows whether the code is valid, so it isn't shown as invalid.
    if (!scan) return lacksSigns
    const {resort, resortID, isCheckIn, lap} = scan
    if (isCheckIn || lap) updateVisit(scan.visit)
    if (isCheckIn) {
      void reportCheckIn(resortID, resort, time, isOnline, member).then(
        remaining => remaining && setUnsentCheckIns(remaining),
      )
      onCheckIn?.(resort, time)
      setHasConfetti(true)
      // While the confetti is falling.
      setTimeout(() => haptics.success(), 1000)
    }
    if (lap && 'start' in lap) {
      void reportClimb(lap.start, resort, member)
      haptics.success()
    } else if (lap && lap.gain !== null) {
      void reportClimb(lap.finish, resort, member, lap.gain)
      haptics.success()
      showDialog({
        title: `Vertical Gain Logged! ${Util.randomCelebratoryEmoji()}`,
        message: `You gained ${lap.gain} feet on ${lap.finish.RouteName}. Great work! Check out your "My Stats" screen to see your progress.`,
      })
    }
    return true
  }
  const {scan, isInvalid, unlock} = useThrottledScan(visit && (code => handleCode(visit, code)))

  const checkOut = () => {
    Analytics.logEvent('action_placeCheckIn_checkout')
    updateVisit(noVisit)
    // Allows the next scan at once, so that the member can check in again.
    unlock()
  }

  const loadOnline = async () => {
    const loadedMember = (await Database.fetchAllUserData()) ?? {}
    setMember(loadedMember)
    const loadedResorts = await readResorts()
    setResorts(loadedResorts)
    setUnsentCheckIns(await sendPendingReports(loadedResorts, loadedMember))
  }
  const load = async () => {
    Analytics.logEvent('view_placeCheckIn')
    if (mayScan === undefined) return
    if (!mayScan) {
      const isAccepted = await Util.alertRequestPermissions(cameraNotice)
      // The change of state runs `load` again, now with the camera.
      if (isAccepted && (await scannerPermission.request().catch(() => false))) return setMayScan(true)
    }
    // The stored visit must be known before the first scan, so it is read before anything that needs the network.
    const stored = await findVisit().catch(() => noVisit)
    if (isOver(stored, Date.now())) checkOut()
    else setVisit(previous => previous ?? stored)
    const isReachable = await isInternetReachable()
    setIsOnline(isReachable)
    if (!isReachable) return setUnsentCheckIns(await pendingCheckIns.find())
    logStoredVisit(stored)
    await Promise.all([loadOnline().catch(() => {}), readSigns()])
  }
  const loadNow = useEffectEvent(load)
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again only when the camera permission changes.
  useEffect(() => void loadNow(), [mayScan])
  useEffect(() => {
    scannerPermission.granted().then(setMayScan, () => setMayScan(false))
  }, [])

  const {checkIn = null} = visit ?? {}
  return {
    mayScan,
    isOnline,
    member,
    isPassholder: isPassholder(member),
    checkIn: checkIn && {resort: resorts[checkIn.id] ?? {}, time: checkIn.time},
    lapStart: lapStartOf(visit ?? noVisit, signs),
    unsentCheckIns,
    isInvalid,
    hasConfetti,
    scan,
    checkOut,
    /** Checks the connection again, and reloads everything if there is one. */
    async checkInternet() {
      if (await isInternetReachable()) await load()
    },
  }
}

export type ResortVisit = ReturnType<typeof useResortVisit>
