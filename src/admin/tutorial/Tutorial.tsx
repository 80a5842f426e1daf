import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {tutorialPercent, tutorialTasksLeft} from '#/core/tutorialProgress'
import {tutorialTasks} from '#/core/tutorialTasks'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {CircularProgress} from '#/ui/CircularProgress'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useWhen} from '#/ui/useWhen'
import {build} from '#build/build'
import {type TutorialStep, tutorialSections} from './steps'

/**
 * The steps to build and publish an app, with the user's progress. `hideProgress` is set for admins who didn't make the
 * app.
 */
export function Tutorial({navigation, route}: ScreenProps<'tutorial'>) {
  const showDialog = useDialog()
  const {userID, hideProgress, showUnopenedTutorialTask, setTutorialToCurrentTask} = route?.params ?? {}
  const tasks = useRead(async () => (hideProgress ? null : Database.fetchTasks(userID)), [hideProgress, userID])
  const [pageURL, setPageURL] = useState<string | null>(null)

  const done = tasks.value?.done
  const percentDone = tutorialPercent(tutorialTasksLeft(done).length)
  useWhen(done, tasks => {
    const tasksDone = tutorialTasks.filter(task => task in tasks)
    Analytics.logEvent('action_tutorial_showTasksDone', {percentDone, tasksDone})
  })

  const explain = ({key, name, message, menuKey}: TutorialStep) => {
    const startGuidance = () => {
      if (key === 'makeApp' || !menuKey) return
      Rex.setSessionMemory('currentTutorialTask', {task: key, privilege: menuKey})
      // These mark the button to tap next: "Admin" on the home screen, or a row of the admin menu.
      showUnopenedTutorialTask?.()
      setTutorialToCurrentTask?.()
      navigation.goBack()
    }
    showDialog({
      title: name,
      message,
      // `cancel` only means the left button.
      cancel: menuKey && {text: '👀 Guide Me There', onPress: startGuidance},
      confirm: {text: '💡 Learn More', onPress: () => setPageURL(`${build.tutorialPagesURL}/${key}`)},
    })
  }

  const isDone = ({key}: TutorialStep) => !hideProgress && (key === 'makeApp' || Boolean(done && key in done))
  return (
    <ScreenContainer
      title={hideProgress ? 'Tutorials' : 'Tutorial'}
      wait={tasks}
      footer={pageURL ? <BottomSheetModal url={pageURL} onClose={() => setPageURL(null)} /> : null}
    >
      {hideProgress ? null : (
        <View style={styles.ring}>
          <CircularProgress value={percentDone} color={palette.green} label="Tutorial progress" />
        </View>
      )}
      {tutorialSections(Rex.getConfig()?.names?.full ?? '', !hideProgress).map(({title, about, steps}) => (
        <View key={title}>
          <SectionHeading>{title}</SectionHeading>
          <Text style={styles.about}>{about}</Text>
          {steps.map(step => (
            <Step key={step.key} name={step.name} isDone={isDone(step)} onPress={() => explain(step)} />
          ))}
        </View>
      ))}
    </ScreenContainer>
  )
}

const Step = ({name, isDone, onPress}: {name: string; isDone: boolean; onPress: () => void}) => (
  <Touchable
    accessibilityLabel={isDone ? `${name}, done` : name}
    style={[styles.step, isDone && styles.done]}
    onPress={onPress}
  >
    <Icon
      set="MaterialCommunityIcons"
      name={isDone ? 'check-circle' : 'help-circle-outline'}
      size={26}
      color={isDone ? palette.green : Glob.get('gray')}
    />
    <Text style={styles.name}>{name}</Text>
  </Touchable>
)

const styles = StyleSheet.create({
  ring: {alignItems: 'center', marginTop: 10},
  about: {fontSize: 15, lineHeight: 21, color: Glob.get('gray'), marginBottom: 10},
  step: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginVertical: 5,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: '#cecdcd',
    backgroundColor: 'white',
  },
  done: {borderColor: palette.green, backgroundColor: '#d5f5e4'},
  name: {flex: 1, fontSize: 17},
})
