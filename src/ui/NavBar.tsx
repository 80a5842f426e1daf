import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Navigation} from '#/core/routes'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {BackButton} from './BackButton'
import {FitText} from './FitText'

type Props = {
  navigation?: Navigation
  text?: string
  backgroundColor?: string
  buttonColor?: string
  RightButton?: ReactNode
  LeftButton?: ReactNode
}

const {height} = Glob.get('dimensions')

/** The strip across the top of nearly every screen. */
export function NavBar({navigation, text = '', backgroundColor, buttonColor, RightButton, LeftButton}: Props) {
  const colors = Rex.getConfig()?.colors
  const color = buttonColor ?? colors?.navbarText ?? 'white'
  return (
    <View style={[styles.bar, {backgroundColor: backgroundColor ?? colors?.navbar}]}>
      <View style={styles.side}>{LeftButton ?? <BackButton navigation={navigation} color={color} />}</View>
      <FitText style={[styles.title, {color}]}>{truncate(text, 36).toUpperCase()}</FitText>
      <View style={styles.side}>{RightButton}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    height: Glob.get('navBarHeight'),
    paddingTop: 0.035 * height + 12,
    flexDirection: 'row',
    alignItems: 'center',
  },
  side: {flex: 1},
  title: {flex: 3, fontSize: 26, fontWeight: 'bold', textAlign: 'center'},
})
