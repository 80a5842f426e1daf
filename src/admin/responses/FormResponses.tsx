import dayjs from 'dayjs'
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {pluralize} from '#/core/text'
import type {FormResponse} from '#/data/forms'
import {Glob} from '#/services/Glob'
import {FoldingCard} from '#/ui/FoldingCard'
import {ListScreen} from '#/ui/ListScreen'
import {useLive} from '#/ui/reading'
import {SearchBar} from '#/ui/SearchBar'
import {Text} from '#/ui/Text'
import {answerLines, type FormWithResponses, searchResponses} from './answers'
import {subscribeToFormsWithResponses} from './formsWithResponses'

type Row = {key: string; form: FormWithResponses; response?: FormResponse}

/** The responses to all forms, grouped by form. */
export function FormResponses() {
  const forms = useLive(show => subscribeToFormsWithResponses(show), [])
  const [openForms, setOpenForms] = useState<Record<string, boolean>>({})
  const [search, setSearch] = useState('')

  const allForms = forms.value ?? []
  const rows: Row[] = searchResponses(allForms, search).flatMap(form => [
    {key: form.id, form},
    ...(openForms[form.id]
      ? form.responses.map(response => ({key: `${form.id} ${response.key}`, form, response}))
      : []),
  ])

  return (
    <ListScreen
      title="Form Responses"
      wait={forms}
      header={allForms.length > 0 ? <SearchBar placeholder="Search all" onChangeText={setSearch} /> : null}
      style={styles.list}
      rows={rows}
      rowKey={keyOf}
      renderRow={({form, response}: Row) =>
        response ? (
          <Response response={response} />
        ) : (
          <FoldingCard
            title={form.title}
            detail={pluralize(form.responses.length, 'response')}
            isOpen={openForms[form.id] ?? false}
            onToggle={isOpen => setOpenForms({...openForms, [form.id]: isOpen})}
          />
        )
      }
      emptyView={allForms.length > 0 ? undefined : <Text style={styles.none}>No form responses yet.</Text>}
    />
  )
}

const keyOf = ({key}: Row) => key

const Response = ({response: {timestamp, answers = {}}}: {response: FormResponse}) => (
  <View style={styles.response}>
    <Text style={styles.time}>Submitted: {dayjs(timestamp).format('MMM D, YYYY h:mm A').toUpperCase()}</Text>
    {Object.entries(answers).map(([id, answer]) => (
      <View key={id}>
        <Text style={styles.question}>{answer.question?.question}</Text>
        <Text style={styles.answer}>{answerLines(answer).join('\n')}</Text>
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  list: {paddingHorizontal: 16, paddingTop: 10},
  none: {marginTop: 60, fontSize: 24, fontWeight: 'bold', textAlign: 'center'},
  response: {
    gap: 10,
    marginBottom: 10,
    marginHorizontal: 8,
    padding: 16,
    borderRadius: 12,
    backgroundColor: '#f6f6f6',
  },
  time: {fontSize: 13, color: Glob.get('gray')},
  question: {fontSize: 15, fontWeight: '600'},
  answer: {fontSize: 16, marginTop: 2},
})
