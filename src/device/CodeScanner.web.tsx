import {useIsFocused} from '@react-navigation/native'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import reader from 'zxing-wasm/reader/zxing_reader.wasm'
import type {CodeScannerProps} from './CodeScanner'

const backCamera = {video: {facingMode: 'environment'}}
const stop = (film: MediaStream) => {
  for (const track of film.getTracks()) track.stop()
}

export const scannerPermission = {
  async granted() {
    try {
      return (await navigator.permissions.query({name: 'camera'})).state === 'granted'
    } catch {
      // Some browsers don't know this permission.
      return false
    }
  },
  /** Browsers ask when the camera is opened. */
  async request() {
    try {
      stop(await navigator.mediaDevices.getUserMedia(backCamera))
      return true
    } catch {
      return false
    }
  },
}

/** Unless told, the library would fetch its program from another host. */
const overrides = {locateFile: () => reader}

async function createReader() {
  const {prepareZXingModule, readBarcodes} = await import('zxing-wasm/reader')
  prepareZXingModule({overrides})
  const brush = document.createElement('canvas').getContext('2d', {willReadFrequently: true})

  return async (film: HTMLVideoElement) => {
    if (!brush || !film.videoWidth) return undefined
    // Codes are large: a small picture is read sooner.
    const width = Math.min(640, film.videoWidth)
    const height = Math.round((width * film.videoHeight) / film.videoWidth)
    Object.assign(brush.canvas, {width, height})
    brush.drawImage(film, 0, 0, width, height)
    const [code] = await readBarcodes(brush.getImageData(0, 0, width, height), {formats: ['QRCode']})
    return code?.text
  }
}

export function CodeScanner({onScan}: CodeScannerProps) {
  const screen = useRef<HTMLVideoElement>(null)
  const [hasFailed, setHasFailed] = useState(false)
  const isInFront = useIsFocused()
  const tell = useEffectEvent((text?: string) => text !== undefined && onScan?.(text))
  const isAwaited = useEffectEvent(() => onScan !== undefined)

  useEffect(() => {
    if (!isInFront) return
    let isOpen = true
    let film: MediaStream | undefined
    const watch = async () => {
      film = await navigator.mediaDevices.getUserMedia(backCamera)
      const video = screen.current
      if (!isOpen || !video) return stop(film)
      video.srcObject = film
      await video.play()
      const read = await createReader()
      while (isOpen) {
        const text = isAwaited() ? await read(video) : undefined
        if (isOpen) tell(text)
        await new Promise(next => setTimeout(next, 100))
      }
    }
    watch().catch(() => isOpen && setHasFailed(true))
    return () => {
      isOpen = false
      if (film) stop(film)
    }
  }, [isInFront])

  return (
    <View style={styles.place}>
      <video ref={screen} muted playsInline style={{width: '100%', height: '100%', objectFit: 'cover'}} />
      {hasFailed ? <Text style={styles.failure}>The camera can't be opened.</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  place: {position: 'absolute', inset: 0, backgroundColor: 'black', overflow: 'hidden'},
  failure: {position: 'absolute', top: 40, width: '100%', textAlign: 'center', color: 'white'},
})
