import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {RefusedError} from '#/core/outcomes'
import type {ScreenProps} from '#/core/routes'
import {SchoolLoading} from '#/people/SchoolLoading'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Icon} from '#/ui/icons/Icon'
import {Picture} from '#/ui/Picture'
import {palette} from '#/ui/palette'
import {asTextOnTint, asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {LessonSection} from './LessonSection'
import {type LessonDetails, parseLessonDetails} from './parseLessonDetails'

/** What a lesson at the connected school is about, and how families can support it at home. */
export function WFLessonDetails({route}: ScreenProps<'wfLessonDetails'>) {
  const {lessonID = '', childID, lessonSetID} = route?.params ?? {}
  const {value, refetch} = useRead(() => readLesson({lessonID, childID, lessonSetID}), [lessonID, childID, lessonSetID])
  const {lesson, error} = value ?? {}

  return (
    <ScreenContainer title="Lesson Details" onRefresh={refetch}>
      {value ? null : <SchoolLoading text="Loading lesson details..." />}
      {error ? (
        <View role="alert" style={styles.message}>
          <Icon set="MaterialIcons" name="error-outline" size={48} color="#e74c3c" />
          <Text style={styles.error}>{error}</Text>
          <Button small outline text="Try again" color={palette.textBody} onPress={refetch} />
        </View>
      ) : null}
      {lesson ? <Lesson lesson={lesson} /> : null}
    </ScreenContainer>
  )
}

type LessonRequest = Parameters<typeof Database.wfFetchLessonDetailsHTML>[0]

async function readLesson(request: LessonRequest): Promise<{lesson?: LessonDetails; error?: string}> {
  try {
    const {data} = await Database.wfFetchLessonDetailsHTML(request)
    return data ? {lesson: parseLessonDetails(data)} : {error: 'Failed to load lesson details'}
  } catch (error) {
    if (error instanceof RefusedError) return {error: 'Failed to load lesson details'}
    console.log('Error fetching lesson details:', error)
    return {error: 'An error occurred while loading lesson details'}
  }
}

function Lesson({lesson}: {lesson: LessonDetails}) {
  const {title, type, imageUrl, whatIsIt, whyDoWe, supporting} = lesson
  /** The lesson whose picture failed to load. A reloaded lesson is a new object, so its picture is tried again. */
  const [lessonWithoutPicture, setLessonWithoutPicture] = useState<LessonDetails>()
  const color = asTextOnTint(Rex.getConfig()?.colors?.button)
  return (
    <>
      <Text role="heading" aria-level={1} style={styles.title}>
        {title || 'Lesson Details'}
      </Text>
      {imageUrl && lesson !== lessonWithoutPicture ? (
        <Picture
          source={{uri: imageUrl}}
          alt={title}
          resizeMode="contain"
          style={styles.picture}
          onError={({nativeEvent}) => {
            console.log("The lesson's picture didn't load:", nativeEvent.error)
            setLessonWithoutPicture(lesson)
          }}
        />
      ) : null}
      {type ? (
        <View style={styles.type}>
          <Text style={styles.label}>Type:</Text>
          <Text style={[styles.label, styles.typeText, {color}]}>{type}</Text>
        </View>
      ) : null}
      <LessonSection title="What is it?" items={whatIsIt} />
      <LessonSection title="Why do we do it?" items={whyDoWe} />
      <LessonSection title="Supporting interest at home:" items={supporting} />
    </>
  )
}

const styles = StyleSheet.create({
  message: {marginTop: 80, alignItems: 'center', gap: 16},
  error: {fontSize: 16, textAlign: 'center', color: asTextOnWhite('#e74c3c')},
  title: {marginBottom: 16, fontSize: 24, fontWeight: 'bold', color: palette.textPrimary},
  picture: {width: '100%', height: 220, marginBottom: 16, borderRadius: 8},
  type: {flexDirection: 'row', gap: 8, marginBottom: 8, padding: 12, borderRadius: 8, backgroundColor: '#f5f5f5'},
  label: {fontSize: 16, color: palette.textMuted},
  typeText: {flex: 1, fontWeight: '600'},
})
