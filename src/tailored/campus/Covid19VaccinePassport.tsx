import {useState} from 'react'
import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {useWhen} from '#/ui/useWhen'
import {NameFields, RoleAndIDFields} from './IdentityFields'
import {digestOf, fullID, type Identity, identityOf, isVaccinated, typeName} from './identity'
import {loadList} from './loadList'
import {ResultView} from './ResultView'

const title = 'COVID Vaccine Pass'
/** How long a result is valid, in seconds. */
const validity = 3600

/** What the pass shows for each result. `yearSize` is the font size of the current year, `textSize` that of `text`. */
const results = {
  passed: {
    color: '#3DA5D9',
    emoji: '👍',
    yearSize: 42,
    nameColor: '#18618C',
    textSize: 13,
    text: 'Based on our records, you are fully vaccinated for COVID-19. If asked, please show this screen to a staff member in order to enter campus. If your information above is not correct, please edit it:',
    button: 'Edit My Info',
  },
  failed: {
    color: '#FF7477',
    emoji: '📋',
    yearSize: 40,
    nameColor: '#A30003',
    textSize: 16,
    text: 'Based on our records, you are not yet vaccinated for COVID-19. Please screen yourself before entering campus:',
    button: 'COVID-19 Survey',
  },
}

type Status = 'pending' | keyof typeof results

/** A pass to show at the entrance, for people on the campus's list of vaccinated people. */
export function Covid19VaccinePassport({navigation}: ScreenProps<'covid19VaccinePassport'>) {
  const member = useRead(async () => identityOf((await Database.fetchAllUserData()) ?? {}), [])
  const expiries = useRead(() => loadList(Database.getCOVID19VaccinatedIDsEncrypted), [])
  const [changes, setChanges] = useState<Partial<Identity>>({})
  const [status, setStatus] = useState<Status>(() =>
    Rex.getSessionMemory('covid19VaccineStatus') === 'passed' ? 'passed' : 'pending',
  )
  // The survey and this pass are counted as one screen.
  useScreenView('covid19form')

  const identity: Identity = {...identityOf({}), ...member.value, ...changes}
  const isComplete = Boolean(identity.id && identity.firstName && identity.lastName)
  const isValid = async () => isVaccinated(expiries.value?.[await digestOf(identity)])

  const show = (result: 'passed' | 'failed') => {
    setStatus(result)
    Rex.setSessionMemory('covid19VaccineStatus', result, validity)
    if (identity.id) Database.setUserSchoolID(identity.id).catch(() => {})
    Analytics.logEvent('touch_covid19vaccinepassport_submit')
  }
  const submit = async () => show((await isValid()) ? 'passed' : 'failed')

  // Members who are on the list get their pass without filling in the form.
  useWhen(Boolean(expiries.value && member.value), async () => {
    if (await isValid()) show('passed')
  })

  const onChange = (newValues: Partial<Identity>) => setChanges({...changes, ...newValues})
  if (status !== 'pending') {
    const {nameColor, textSize, text, button, ...look} = results[status]
    return (
      <ResultView title={title} {...look}>
        <Text style={[styles.name, {color: nameColor}]}>
          {identity.firstName} {identity.lastName}
        </Text>
        <Text style={[styles.id, {color: nameColor}]}>
          {typeName(identity)} ID: {fullID(identity)}
        </Text>
        <Text style={[styles.text, {fontSize: textSize}]}>{text}</Text>
        <Button
          text={button}
          disabled={!isComplete}
          onPress={() => (status === 'passed' ? setStatus('pending') : navigation.push('covid19form'))}
        />
      </ResultView>
    )
  }
  return (
    <ScreenContainer title={title} wait={[member, expiries]}>
      <Text style={styles.intro}>
        If we have a record of your COVID-19 vaccination, you can submit this form to access a Vaccination Pass that you
        can show to enter campus safely and efficiently.
      </Text>
      <RoleAndIDFields identity={identity} onChange={onChange} />
      <NameFields identity={identity} onChange={onChange} />
      <Button text="Submit" isIncomplete={!isComplete} style={styles.submit} onPress={submit} />
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  intro: {fontSize: 16, lineHeight: 22},
  submit: {marginTop: 30},
  name: {fontSize: 26, fontWeight: 'bold', textAlign: 'center'},
  id: {fontSize: 16, fontWeight: 'bold', textAlign: 'center'},
  text: {color: 'white', textAlign: 'center'},
})
