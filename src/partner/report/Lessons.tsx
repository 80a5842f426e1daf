import {StyleSheet, View} from 'react-native'
import type {LessonGroup, ReportLesson, ReportPart} from '#/core/partnerRecords'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {NoteBox} from './NoteBox'

type OnPressLesson = (lesson: ReportLesson) => void

type Props = Pick<NonNullable<ReportPart['data']>, 'groups' | 'notes'> & {onPressLesson: OnPressLesson}

/** The lessons that a child has worked on, with the proficiency in each. */
export const Lessons = ({groups = [], notes = {}, onPressLesson}: Props) => (
  <View style={styles.all}>
    <Text role="heading" aria-level={2} style={styles.title}>
      Lessons and Proficiencies
    </Text>
    {groups.map(({id, name, description, children}) => (
      <View key={id} style={styles.group}>
        <Text role="heading" aria-level={3} style={styles.groupName}>
          {name}
        </Text>
        {description ? <Text style={styles.description}>{description}</Text> : null}
        {notes[id]?.trim() ? <NoteBox isItalic text={notes[id]} /> : null}
        <SubGroups groups={children} depth={0} onPressLesson={onPressLesson} />
      </View>
    ))}
  </View>
)

type SubGroupsProps = {groups?: LessonGroup[]; depth: number; onPressLesson: OnPressLesson}

/**
 * The groups within a group of lessons, each with its lessons and its own sub-groups. Each level is indented further
 * than its parent.
 */
const SubGroups = ({groups = [], depth, onPressLesson}: SubGroupsProps) =>
  groups.map(({name, lessons = [], children}, n) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: names may repeat, and a report never changes.
    <View key={n} style={[styles.branch, {marginLeft: 20 * depth}]}>
      <Text style={styles.branchName}>{name}</Text>
      {lessons.map(lesson => (
        <Touchable key={lesson.id} style={styles.lesson} onPress={() => onPressLesson(lesson)}>
          <Text style={styles.lessonName}>{lesson.name}</Text>
          <View style={[styles.badge, {backgroundColor: proficiencyColor(lesson.proficiency)}]}>
            <Text style={styles.badgeText}>{lesson.proficiency_name}</Text>
          </View>
        </Touchable>
      ))}
      <SubGroups groups={children} depth={depth + 1} onPressLesson={onPressLesson} />
    </View>
  ))

const proficiencyColors = ['#ffe7cc', '#f0fbff', '#b0dff4', '#4ecdc4', '#b0dff4', '#9abdd2']

/** Only the numbers from 0 to 5 have a colour. Everything else is grey, even the text "3". */
const proficiencyColor = (level: unknown) => (typeof level === 'number' && proficiencyColors[level]) || '#e0e0e0'

const styles = StyleSheet.create({
  all: {gap: 12},
  title: {fontSize: 20, fontWeight: 'bold', color: palette.cardTitle},
  group: {gap: 10, padding: 14, borderRadius: 12, backgroundColor: palette.paleBackground},
  groupName: {fontSize: 18, fontWeight: 'bold', color: palette.cardTitle},
  description: {fontSize: 15, fontStyle: 'italic', color: palette.cardTextMuted},
  branch: {gap: 8},
  branchName: {fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  lesson: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 10,
    minHeight: 44,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: 'white',
  },
  lessonName: {flex: 1, fontSize: 15, color: palette.cardTitle},
  badge: {flexShrink: 1, paddingHorizontal: 10, paddingVertical: 3, borderRadius: 10},
  badgeText: {fontSize: 12, fontWeight: '600', color: palette.cardTitle},
})
