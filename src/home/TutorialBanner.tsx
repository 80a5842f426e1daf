import {StyleSheet, View} from 'react-native'
import {CloseBannerButton} from '#/blocks/CloseBannerButton'
import {tutorialPercent, tutorialTasksLeft} from '#/core/tutorialProgress'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {CircularProgress} from '#/ui/CircularProgress'
import {palette} from '#/ui/palette'
import {useLive} from '#/ui/reading'
import {encouragement} from './creatorTutorial'

/** Shows the creator of an app their progress in the tutorial. */
export function TutorialBanner({onPress, onClose}: {onPress?: () => void; onClose?: () => void}) {
  const tasks = useLive(show => Database.subscribeToTasks(show), []).value
  if (tasks === undefined) return null

  const percent = tutorialPercent(tutorialTasksLeft(tasks?.done).length)
  return (
    <View style={styles.strip}>
      <View style={styles.row}>
        <CircularProgress value={percent} color={palette.green} small />
        <Button text={encouragement(percent)} color={palette.green} small onPress={onPress} />
      </View>
      <CloseBannerButton onPress={onClose} />
    </View>
  )
}

const styles = StyleSheet.create({
  strip: {width: '100%', alignItems: 'center', backgroundColor: 'rgba(0,0,0,0.5)'},
  row: {
    width: Glob.get('dimensions').width,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: 10,
    gap: 15,
  },
})
