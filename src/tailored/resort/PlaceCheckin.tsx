import {useState} from 'react'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Confetti} from '#/ui/Confetti'
import {ScreenFrame} from '#/ui/ScreenFrame'
import {CameraNote} from '../CameraNote'
import {CheckedIn} from './CheckedIn'
import {Scanner} from './Scanner'
import {useResortVisit} from './useResortVisit'

/** Checks in at a resort by scanning a code there, and records laps (climbs). */
export function PlaceCheckin({route}: ScreenProps<'placecheckin'>) {
  const visit = useResortVisit(route?.params?.onCheckIn)
  const {mayScan, checkIn, hasConfetti} = visit
  /** Whether the list of resorts is open. Kept here, since `Scanner` is unmounted while the member is checked in. */
  const [isPicking, setIsPicking] = useState(false)

  const body = () => {
    if (!mayScan) return <CameraNote isRefused={mayScan === false} />
    if (checkIn) return <CheckedIn visit={visit} checkIn={checkIn} />
    return <Scanner visit={visit} isPicking={isPicking} setIsPicking={setIsPicking} />
  }
  return (
    <ScreenFrame
      title="Slope Scanner"
      footer={checkIn && hasConfetti ? <Confetti origin={{x: width / 2, y: 0}} /> : null}
    >
      {body()}
    </ScreenFrame>
  )
}

const {width} = Glob.get('dimensions')
