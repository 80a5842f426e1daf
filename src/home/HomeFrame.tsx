import type {ReactNode} from 'react'
import {StyleSheet} from 'react-native'
import {BackgroundImage} from '#/ui/BackgroundImage'
import {useAppPictureURL} from '#/ui/useAppPictureURL'

/** The app's background colour and picture. */
export function HomeFrame({color, children}: {color?: string; children: ReactNode}) {
  const uri = useAppPictureURL('background')
  return (
    <BackgroundImage source={uri == null ? uri : {uri}} style={[styles.frame, {backgroundColor: color}]}>
      {children}
    </BackgroundImage>
  )
}

const styles = StyleSheet.create({
  frame: {flex: 1, width: '100%', alignItems: 'center', overflow: 'hidden'},
})
