import {useIsFocused} from '@react-navigation/native'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import wasmURL from 'zxing-wasm/reader/zxing_reader.wasm'
import type {CodeScannerProps} from './CodeScanner'

const backCamera = {video: {facingMode: 'environment'}}
const stop = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop()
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
  /** Browsers ask for the permission when the camera is opened. */
  async request() {
    try {
      stop(await navigator.mediaDevices.getUserMedia(backCamera))
      return true
    } catch {
      return false
    }
  },
}

/** By default, the library would load its WebAssembly file from another host. */
const overrides = {locateFile: () => wasmURL}

async function createReader() {
  const {prepareZXingModule, readBarcodes} = await import('zxing-wasm/reader')
  prepareZXingModule({overrides})
  const context = document.createElement('canvas').getContext('2d', {willReadFrequently: true})

  return async (video: HTMLVideoElement) => {
    if (!context || !video.videoWidth) return undefined
    // QR codes are readable at a low resolution, which is faster.
    const width = Math.min(640, video.videoWidth)
    const height = Math.round((width * video.videoHeight) / video.videoWidth)
    Object.assign(context.canvas, {width, height})
    context.drawImage(video, 0, 0, width, height)
    const [code] = await readBarcodes(context.getImageData(0, 0, width, height), {formats: ['QRCode']})
    return code?.text
  }
}

export function CodeScanner({onScan}: CodeScannerProps) {
  const videoRef = useRef<HTMLVideoElement>(null)
  const [hasFailed, setHasFailed] = useState(false)
  const isFocused = useIsFocused()
  const report = useEffectEvent((text?: string) => text !== undefined && onScan?.(text))
  const isScanning = useEffectEvent(() => onScan !== undefined)

  useEffect(() => {
    if (!isFocused) return
    let isOpen = true
    let stream: MediaStream | undefined
    const watch = async () => {
      stream = await navigator.mediaDevices.getUserMedia(backCamera)
      const video = videoRef.current
      if (!isOpen || !video) return stop(stream)
      video.srcObject = stream
      await video.play()
      setHasFailed(false)
      const read = await createReader()
      while (isOpen) {
        const text = isScanning() ? await read(video) : undefined
        if (isOpen) report(text)
        await new Promise(resolve => setTimeout(resolve, 100))
      }
    }
    watch().catch(() => isOpen && setHasFailed(true))
    return () => {
      isOpen = false
      if (stream) stop(stream)
    }
  }, [isFocused])

  return (
    <View style={styles.container}>
      <video ref={videoRef} muted playsInline style={{width: '100%', height: '100%', objectFit: 'cover'}} />
      {hasFailed ? <Text style={styles.failure}>The camera can't be opened.</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  container: {position: 'absolute', inset: 0, backgroundColor: 'black', overflow: 'hidden'},
  failure: {position: 'absolute', top: 40, width: '100%', textAlign: 'center', color: 'white'},
})
