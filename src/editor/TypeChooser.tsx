import type {ReactNode} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {byTitle} from '#/blocks/portals/byTitle'
import {choosePDF} from '#/device/documents'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {alertPDFNeedsComputer} from '#/ui/CustomDocumentPicker'
import {Icon} from '#/ui/icons/Icon'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {beginDraft, type ScreenChoice} from './beginDraft'
import type {Content, Draft} from './draft'

type Props = {onBegin: (draft: Draft) => void}

const types = ['dynamic', 'webNav', 'events', 'pdfDocument', 'activityFeedChatStyle', 'activityFeedFeedStyle']

/** Selects the type of a new screen: a built-in type, or a template for this kind of community. */
export function TypeChooser({onBegin}: Props) {
  const navigation = useNavigation()
  const showDialog = useDialog()
  const appType = useRead(Database.fetchAppCommunityType, [])
  const community = appType.value
  const templatesRead = useRead(
    async () => (community ? Database.fetchAllTemplatePortals(community.key) : null),
    [community],
  )
  const templates = templatesRead.value
  const failedRead = [appType, templatesRead].find(({failure}) => failure)

  const accent = asTextOnWhite(Rex.getConfig()?.colors?.button)
  const select = (choice: ScreenChoice) => {
    const {type, name, templateContent} = choice
    const hasTemplateContent = Boolean(templateContent)
    Analytics.logEvent('touch_editPortal_selectNewPortalType', {name, type, hasTemplateContent})
    // Phones can't upload documents, so a new document screen would stay empty there.
    if (type === 'pdfDocument' && !templateContent && !choosePDF) return alertPDFNeedsComputer('Upload from Computer')
    // For the type "Other", there is no draft: users describe in a form which screen they want.
    const draft = beginDraft(choice)
    if (draft) onBegin(draft)
    else navigation.push('dynamicForm', {navName: 'RequestCustomPortal', isGlobalForm: true})
  }
  const rowOf = (type: string) => {
    const {name, nameVerb, icon, explanation} = Util.portalTypeToDetails(type)
    const explain = () => showDialog({title: `${name} Screen`, message: explanation})
    return (
      <Row key={type} text={nameVerb} icon={icon} onPress={() => select({type, name, icon})}>
        <Touchable accessibilityLabel={`About ${name}`} hitSlop={8} onPress={explain}>
          <Icon set="FontAwesome5" name="question-circle" size={32} color={accent} />
        </Touchable>
      </Row>
    )
  }

  return (
    <ScreenContainer title="New Screen">
      <SectionHeading isFirst>What kind of screen do you want?</SectionHeading>
      <Text style={styles.note}>
        Start from scratch to create your own screen with our drag-and-drop editor. Or link to an existing web page,
        events calendar, etc.
      </Text>
      {types.map(rowOf)}
      <SectionHeading>Or, start from a template.</SectionHeading>
      <Text style={styles.note}>These are suggested screens for {communityWord(community)} apps.</Text>
      {templates?.metadata ? (
        Object.entries(templates.metadata)
          .sort(([, a], [, b]) => byTitle(a, b))
          .map(([id, {txtName: name, icon: ownIcon, imgName, portalType: type}]) => {
            const icon = ownIcon || imgName
            const templateContent: Content | undefined = templates.content?.[id]
            return <Row key={id} text={name} icon={icon} onPress={() => select({type, name, icon, templateContent})} />
          })
      ) : failedRead ? (
        <LoadingOrErrorView wait={failedRead} isInline />
      ) : (
        <View role="status" style={styles.loading}>
          <ActivityIndicator aria-hidden size="large" />
          <Text style={styles.note}>Loading your templates...</Text>
        </View>
      )}
      <SectionHeading>Want something completely different?</SectionHeading>
      {rowOf('native')}
    </ScreenContainer>
  )
}

/** The kind of community, as it is written within a sentence. */
function communityWord({key, name}: {key?: string; name?: string} = {}) {
  if (!name || key === 'other') return 'community'
  return name === 'Montessori school' ? name : name.toLowerCase()
}

type RowProps = {text?: string; icon?: string; onPress: () => void; children?: ReactNode}

const Row = ({text, icon, onPress, children}: RowProps) => (
  <View style={styles.row}>
    <Button
      flexibleWidth
      text={text}
      icon={icon}
      options={{alignLeft: true}}
      textStyle={styles.name}
      onPress={onPress}
    />
    <View style={styles.help}>{children}</View>
  </View>
)

const styles = StyleSheet.create({
  note: {color: palette.textMuted, marginBottom: 8},
  row: {flexDirection: 'row', alignItems: 'center', gap: 20},
  name: {fontSize: 18},
  help: {width: 32},
  loading: {alignItems: 'center', gap: 10, marginVertical: 20},
})
