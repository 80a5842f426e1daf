import {useEffect, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {CodeScanner, scannerPermission} from '#/device/CodeScanner'
import {Util} from '#/services/Util'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'
import {CameraNote} from '../CameraNote'

type Props = {
  hint: string
  /** Returns whether the code is valid here. After a valid code, no others are read. */
  onCode: (text: string) => boolean
  /** Shows the camera, but doesn't read codes yet. */
  isWaiting?: boolean
}

/** Scans QR codes with the camera. */
export function ScanningView({hint, onCode, isWaiting}: Props) {
  const [isGranted, setIsGranted] = useState<boolean>()
  useEffect(() => {
    const requestPermission = async () => (await scannerPermission.granted()) || (await scannerPermission.request())
    requestPermission().then(setIsGranted, () => setIsGranted(false))
  }, [])

  // A ref instead of a state: the camera may report the same code again before the next render.
  const isLocked = useRef(false)
  const onScan = (text: string) => {
    if (isLocked.current) return
    isLocked.current = true
    if (onCode(text)) return
    const unlock = () => {
      isLocked.current = false
    }
    Util.alert('Sorry! Invalid QR code.', '', [{text: 'OK', onPress: unlock}])
  }

  if (!isGranted) return <CameraNote isRefused={isGranted === false} />
  return (
    <View style={styles.camera}>
      <CodeScanner onScan={isWaiting ? undefined : onScan} />
      <View style={styles.over}>
        <Icon set="Ionicons" name="scan" size={300} color="white" />
        <Text style={styles.hint}>{hint}</Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  camera: {flex: 1, backgroundColor: 'black'},
  // Keeps the text readable on any camera image.
  over: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.35)',
    pointerEvents: 'none',
  },
  hint: {width: '60%', fontSize: 24, textAlign: 'center', color: 'white'},
})
