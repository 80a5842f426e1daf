import {StyleSheet, View} from 'react-native'
import type {Member} from '#/core/records'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'

type Props = {
  user: Member
  /** The questions of the sign-up form, in order. */
  questions: {key: string; title?: string; icon?: string}[]
}

/** The member's answers in the sign-up form. */
export function MoreInfo({user, questions}: Props) {
  const answers: Record<string, unknown> = {...user}
  const answeredQuestions = questions.filter(({key}) => answers[key])
  if (answeredQuestions.length === 0) return null
  return (
    <>
      <SectionHeading>More Info</SectionHeading>
      {answeredQuestions.map(({key, title, icon}) => (
        <View key={key} style={styles.row}>
          <Icon icon={icon} size={18} color={palette.textSecondary} />
          <Text style={styles.text}>
            <Text style={{fontWeight: 'bold'}}>{title}</Text>: {String(answers[key])}
          </Text>
        </View>
      ))}
    </>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 8},
  text: {flex: 1, fontSize: 16},
})
