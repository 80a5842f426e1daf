import {type ReactNode, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'
import {BackgroundContext} from '#/ui/background'
import {NavBar} from '#/ui/NavBar'
import {Text} from '#/ui/Text'

type Props = {
  title: string
  color: string
  emoji: string
  yearSize?: number
  children: ReactNode
}

/**
 * The result of a health survey or vaccination check. It fills the screen, so that the people at the entrance of the
 * campus can read it from a distance. It shows the date on which it was opened.
 */
export function ResultView({title, color, emoji, yearSize = 40, children}: Props) {
  const [day] = useState(() => new Date())
  return (
    <BackgroundContext value={color}>
      <View style={[styles.screen, {backgroundColor: color}]}>
        <NavBar text={title} />
        <ScrollView contentContainerStyle={styles.content}>
          <Text style={styles.large}>{emoji}</Text>
          <Text style={styles.large} adjustsFontSizeToFit numberOfLines={1}>
            {day.getMonth() + 1}/{day.getDate()}
          </Text>
          <Text style={[styles.text, {fontSize: yearSize}]}>{day.getFullYear()}</Text>
          {children}
        </ScrollView>
      </View>
    </BackgroundContext>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  content: {flexGrow: 1, alignItems: 'center', justifyContent: 'space-evenly', padding: 30, gap: 10},
  large: {fontSize: 100, lineHeight: 118, fontWeight: 'bold', color: 'white', textAlign: 'center'},
  text: {fontWeight: 'bold', color: 'white', textAlign: 'center'},
})
