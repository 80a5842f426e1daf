import {StyleSheet, View} from 'react-native'
import type {Child, ChildForm} from '#/core/partnerRecords'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {palette} from '#/ui/palette'
import type {Reading} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {DocumentList, DocumentSkeleton} from './DocumentList'
import {formPreview} from './formPreview'
import {EmptyText, InfoCard} from './InfoCard'

type Props = {child: Child; forms: Reading<ChildForm[]>}

const titleOf = ({formTemplate}: ChildForm) => formTemplate?.name || 'Form'

/** Forms that the school asks the family to fill in. */
export function Forms({child, forms}: Props) {
  const showDialog = useDialog()
  const open = ({formLink = ''}: ChildForm) => {
    Analytics.logEvent('touch_wfChildDashboard_openForm')
    Util.openURL(formLink)
  }
  const preview = (form: ChildForm) =>
    showDialog({
      title: titleOf(form),
      customView: <Preview {...formPreview(form, child.first_name)} />,
      cancel: {text: 'Done Previewing', color: 'gray'},
      confirm: {text: 'Open Form ✍️', onPress: () => open(form)},
    })
  return (
    <InfoCard title="Forms" wait={forms} placeholder={[1, 2, 3].map(n => <DocumentSkeleton key={n} />)}>
      {forms.value?.length ? (
        <DocumentList documents={forms.value} plural="forms" titleOf={titleOf} onPreview={preview} onOpen={open} />
      ) : (
        <EmptyText text="✓ You're all caught up" />
      )}
    </InfoCard>
  )
}

const Preview = ({opening, entries}: ReturnType<typeof formPreview>) => (
  <View style={styles.preview}>
    <Text style={styles.text}>{opening}</Text>
    {entries.map(({question, answer}, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two questions may be the same
      <View key={index}>
        <Text style={[styles.text, answer !== undefined && styles.question]}>{question}</Text>
        {answer === undefined ? null : <Text style={[styles.text, styles.answer]}>{answer}</Text>}
      </View>
    ))}
  </View>
)

const styles = StyleSheet.create({
  preview: {gap: 6},
  text: {fontSize: 16, lineHeight: 23, color: palette.cardText},
  question: {fontWeight: '600'},
  answer: {marginLeft: 12},
})
