import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {ButtonSwitches} from '#/ui/ButtonSwitches'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {useNavigation} from '#/ui/useNavigation'
import {useScreenView} from '#/ui/useScreenView'
import {build} from '#build/build'
import {NameFields, RoleAndIDFields} from './IdentityFields'
import {digestOf, fullID, type Identity, identityOf, typeName} from './identity'
import {loadList} from './loadList'
import {ResultView} from './ResultView'

const {email: officeEmail, authority, guidelineURL} = build.campusHealth

/** How long a result is valid, in seconds. */
const validity = 3600

const questions = [
  {
    key: 'symptoms',
    text: 'Have you experienced any symptoms of COVID-19 in the past 14 days?',
    note: '(Cough, shortness of breath or difficulty breathing, fever, chills, muscle pain, sore throat, or new loss of taste or smell)',
  },
  {key: 'positiveTest', text: 'Have you tested positive for COVID-19 in the past 14 days?'},
  {
    key: 'closeContact',
    text: 'Have you knowingly been in close or proximate contact in the past 14 days with anyone who has tested positive or who has or had symptoms of COVID-19?',
  },
] as const

const results = {
  passed: {
    color: '#7DC95E',
    emoji: '👍',
    size: 18,
    text: 'You have passed the COVID-19 screening questionnaire today! If asked, please show this screen to a staff member in order to enter campus.',
  },
  failed: {
    color: '#FF7477',
    emoji: '😷',
    size: 16,
    text: 'Based on your response, you have failed the Covid-19 survey and will not be permitted to enter campus today. Please contact your healthcare provider or seek medical evaluation. Once you have quarantined/isolated, you will be permitted back in campus as long as you have submitted documentation of medical clearance.',
  },
  userNotApproved: {
    color: '#FF7477',
    emoji: '📋',
    size: 15,
    text: `According to our records, you have either not yet submitted your COVID-19 test results or the test result you submitted indicates that you may have been exposed to COVID-19. Please email a copy of your latest test results to ${officeEmail} before entering campus. If you have any questions, please email ${officeEmail} to ask.`,
  },
}

type Status = 'pending' | keyof typeof results
type Answers = Partial<Record<(typeof questions)[number]['key'], boolean>>

/** Digests of the ids of people whose test results the campus has approved. */
const readApprovedIDs = async () => new Set(await loadList(Database.getCOVID19ApprovedIDsEncrypted))

/** A daily health survey for everybody who comes to the campus. Its result is shown at the entrance. */
export function Covid19Form() {
  useScreenView('covid19form')
  const navigation = useNavigation()
  const member = useRead(async () => identityOf((await Database.fetchAllUserData()) ?? {}), [])
  const approvedIDs = useRead(readApprovedIDs, [])
  const [changes, setChanges] = useState<Partial<Identity>>({})
  const [answers, setAnswers] = useState<Answers>({})
  const [isWarningShown, setIsWarningShown] = useState(false)
  // Only "passed" is restored. Everybody else can answer again when they reopen the screen.
  const [status, setStatus] = useState<Status>(() =>
    Rex.getSessionMemory('covid19FormStatus') === 'passed' ? 'passed' : 'pending',
  )

  const identity: Identity = {...identityOf({}), ...member.value, ...changes}
  const isApproved = async (person: Identity) => approvedIDs.value?.has(await digestOf(person)) ?? false
  const updateWarning = async (person: Identity) => setIsWarningShown(person.id !== '' && !(await isApproved(person)))

  const givenAnswers = questions.map(({key}) => answers[key])
  const isComplete =
    Boolean(identity.id && identity.firstName && identity.lastName) &&
    // Only a rough check: the address needn't be valid.
    identity.email.length > 3 &&
    !givenAnswers.includes(undefined)

  const submit = async () => {
    const health = givenAnswers.includes(true) ? 'failed' : 'passed'
    const result = (await isApproved(identity)) ? health : 'userNotApproved'
    setStatus(result)
    Rex.setSessionMemory('covid19FormStatus', result, validity)
    if (identity.id) Database.setUserSchoolID(identity.id).catch(() => {})
    const values = [
      typeName(identity),
      fullID(identity),
      `${identity.firstName} ${identity.lastName}`,
      identity.email,
      ...givenAnswers.map(answer => (answer ? 'Yes' : 'No')),
    ]
    // The answers go to a Google Form from the settings of the build.
    const url = Util.staticFormURL('covid-19', values)
    // Errors aren't shown: members can't do anything about them, and the result holds anyway.
    Database.sendToOutsideForm(url, {title: 'COVID-19 Daily Survey'}).catch(() => {})
    Analytics.logEvent('touch_covid19form_submit')
  }

  if (status !== 'pending') {
    const {color, emoji, size, text} = results[status]
    return (
      <ResultView title="COVID-19 Daily Survey" color={color} emoji={emoji}>
        <Text style={[styles.result, {fontSize: size}]}>{text}</Text>
        {status === 'userNotApproved' ? null : <Information />}
      </ResultView>
    )
  }
  return (
    <ScreenContainer title="COVID-19 Daily Survey" wait={[member, approvedIDs]}>
      <Text style={styles.intro}>
        For the safety of our community, please fill out this questionnaire every time you arrive on campus.
      </Text>
      <ButtonSwitches
        header="Are you fully vaccinated for COVID-19?"
        description="(optional)"
        leftOption="No"
        rightOption="Yes"
        initialButtonState={null}
        rightAction={() => navigation.push('covid19VaccinePassport')}
      />
      <RoleAndIDFields
        identity={identity}
        onChange={changedFields => {
          setChanges({...changes, ...changedFields})
          if (changedFields.type) void updateWarning({...identity, ...changedFields})
        }}
        onBlurID={() => void updateWarning(identity)}
      />
      {isWarningShown ? (
        <Text style={styles.warning}>Make sure you have submitted your COVID-19 test results to {officeEmail}</Text>
      ) : null}
      <NameFields identity={identity} onChange={changedFields => setChanges({...changes, ...changedFields})} />
      <InputBox
        header="Email"
        keyboardType="email-address"
        value={identity.email}
        onChangeText={email => setChanges({...changes, email})}
      />
      {questions.map(({key, text, ...more}) => (
        <ButtonSwitches
          key={key}
          header={text}
          description={'note' in more ? more.note : undefined}
          leftOption="No"
          rightOption="Yes"
          initialButtonState={null}
          leftAction={() => setAnswers({...answers, [key]: false})}
          rightAction={() => setAnswers({...answers, [key]: true})}
        />
      ))}
      <Button text="Submit" isIncomplete={!isComplete} style={styles.submit} onPress={submit} />
      <Information />
    </ScreenContainer>
  )
}

const Information = () => (
  <View style={styles.box}>
    <Text style={styles.small}>
      This screening questionaire is required by the {authority}. For more information, visit:{' '}
      <TouchableLink type="web" link={guidelineURL} text={guidelineURL} openExternally />
    </Text>
  </View>
)

const styles = StyleSheet.create({
  intro: {fontSize: 16, lineHeight: 22},
  warning: {fontSize: 13, color: '#b45309', marginTop: 4},
  submit: {marginTop: 30},
  result: {fontWeight: 'bold', color: 'white', textAlign: 'center'},
  box: {marginTop: 20, padding: 14, borderRadius: 12, backgroundColor: 'rgba(245, 245, 245, 0.92)'},
  small: {fontSize: 12, lineHeight: 18, color: palette.textPrimary},
})
