import {useState} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {buildingLines} from './buildingsFeed'
import {StatusLines} from './StatusLines'

/** Shows which buildings of the campus are open now. */
export function Buildings({navigation}: ScreenProps<'buildings'>) {
  const [lines] = useState(buildingLines)
  useScreenView('buildingHours')
  return (
    <ScreenContainer title="Buildings">
      <ScrollView style={styles.list} nestedScrollEnabled>
        <StatusLines lines={lines} headingBackground={Glob.get('light gray')} />
      </ScrollView>
      <Text style={styles.text}>
        This portal will be replaced with a new, interactive version, with many more of the buildings on campus. Click
        the button below to tell us which ones we should add first!
      </Text>
      <Button text="Suggestions" onPress={() => navigation.push('webNav', {navName: 'web_SuggestionsBuildings'})} />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  list: {height: 0.6 * Glob.get('dimensions').height, flexGrow: 0},
  text: {fontSize: 15, lineHeight: 21, textAlign: 'center', marginVertical: 14},
})
