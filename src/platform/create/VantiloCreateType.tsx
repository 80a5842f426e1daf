import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {CommunityType} from '#/core/communityTypes'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {shadow} from '#/ui/Style'
import {useRestoreAppOnBack} from '../useRestoreAppOnBack'
import {CreationBar} from './CreationBar'
import {CreationIntro} from './CreationIntro'
import {communityWord} from './newApp'
import {type ListedTypes, TypeList} from './TypeList'

const help = 'You can make a brand new app for your in 60 seconds.'

/**
 * The first steps of creating an app: what it is for, and whether there is a website to create it from. Only the
 * platform's own build (`appIsVantilo`) asks these questions.
 */
export function VantiloCreateType({navigation, route}: ScreenProps<'vantiloCreateType'>) {
  const fullName = route?.params?.fullName
  const [step, setStep] = useState<'intro' | 'types' | 'website'>('intro')
  const [listed, setListed] = useState<ListedTypes>('overview')
  const [typeName, setTypeName] = useState('organization')

  // An app that was created from a website opens above this screen. When its creator leaves this screen, too, the
  // former app has to be the current one again.
  useRestoreAppOnBack()

  const select = (type: Pick<CommunityType, 'key' | 'name'>) => {
    setTypeName(communityWord(type))
    Analytics.logEvent('touch_vantiloCreateType_selectType', {type})
    Rex.setSessionMemory('newAppType', type.key)
    if (Glob.get('appIsVantilo')) setStep('website')
    else navigation.push('vantiloCreateDetails', {fullName})
  }

  const start = () => {
    Analytics.logEvent('touch_vantiloCreateType_getStarted')
    if (Glob.get('appIsVantilo')) setStep('types')
    else select({key: 'other', name: 'Other'})
  }

  const continueWith = (haveWebsite: boolean) => {
    Analytics.logEvent('touch_vantiloCreateType_selectHaveWebsite', {haveWebsite, selectedCommunityTypeName: typeName})
    if (haveWebsite) navigation.push('vantiloCreateFromWebsite', {fullName, communityTypeName: typeName})
    else navigation.push('vantiloCreateDetails', {fullName})
    // Users who come back can choose another type.
    setStep('types')
  }

  if (step === 'intro') return <CreationIntro onStart={start} />

  const bar = <CreationBar help={help} />
  if (step === 'website') {
    return (
      <ScreenContainer
        navbar={bar}
        header={
          <SectionHeading style={styles.question}>{`Does your ${typeName} have a website already?`}</SectionHeading>
        }
        style={styles.answers}
      >
        <AnswerButton text="Yes" onPress={() => continueWith(true)} />
        <AnswerButton text="No" onPress={() => continueWith(false)} />
      </ScreenContainer>
    )
  }
  return (
    <ScreenContainer
      // A new key for each list makes it start at the top.
      key={listed}
      navbar={bar}
      header={
        <SectionHeading style={styles.question}>
          {listed === 'orgs' ? 'What type of organization/community?' : 'What will your app be for?'}
        </SectionHeading>
      }
      style={styles.list}
    >
      <TypeList
        listed={listed}
        onShow={setListed}
        onSelect={select}
        onSelectGame={() => navigation.push('vantiloCreateTypeGame')}
      />
    </ScreenContainer>
  )
}

const AnswerButton = (props: {text: string; onPress: () => void}) => (
  <Button {...props} flexibleWidth color="white" style={styles.answer} textStyle={styles.answerText} />
)

const styles = StyleSheet.create({
  question: {
    marginTop: 20,
    marginBottom: 10,
    marginHorizontal: 20,
    color: Glob.get('primaryColor'),
    textAlign: Glob.deviceHasTabletDimensions() ? 'center' : 'left',
  },
  list: {paddingHorizontal: 0, paddingTop: 0},
  answers: {width: '90%', paddingHorizontal: 0, paddingTop: 0, flexDirection: 'row'},
  answer: shadow(0.15, 4),
  answerText: {fontWeight: 'bold', color: Glob.get('primaryColor')},
})
