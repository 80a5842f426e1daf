import type {ReactNode} from 'react'
import {ImageBackground, StyleSheet} from 'react-native'
import {useBackgroundPicture} from './useBackgroundPicture'

/** The app's colour and picture behind everything. */
export function HomeFrame({color, children}: {color?: string; children: ReactNode}) {
  const uri = useBackgroundPicture()
  return (
    <ImageBackground source={uri ? {uri} : undefined} style={[styles.frame, {backgroundColor: color}]}>
      {children}
    </ImageBackground>
  )
}

const styles = StyleSheet.create({
  frame: {flex: 1, width: '100%', alignItems: 'center', overflow: 'hidden'},
})
