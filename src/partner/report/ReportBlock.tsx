import type {ReactNode} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {range} from '#/core/lists'
import type {ReportLesson, ReportPart} from '#/core/partnerRecords'
import {Glob} from '#/services/Glob'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Lessons} from './Lessons'
import {NoteBox} from './NoteBox'
import {SkillsTable} from './SkillsTable'

type Props = {block: ReportPart; onPressLesson: (lesson: ReportLesson) => void}

/** One block of a report. Blocks of unknown types are left out. */
export function ReportBlock({block, onPressLesson}: Props) {
  const {type, title, label, text, data = {}} = block
  switch (type) {
    case 'SchoolBanner':
      return <SchoolBanner {...block} />
    case 'ChildName':
    case 'ChildAge':
    case 'ChildBirthday':
    case 'Classroom':
    case 'Author':
    case 'EndDate':
    case 'Parents':
    case 'StudentId':
    case 'StartToEndDate':
    case 'Session':
    case 'ChildGrade':
    case 'ChildFirstSession':
    case 'ChildAgeAtSessionStart':
      return <InfoRow label={label || title} value={data.value || 'N/A'} />
    case 'AttendanceCount':
      return <InfoRow label={label} value={data.value || '0'} />
    case 'SkillsTable':
      return <SkillsTable {...block} />
    case 'LessonListWithProficiencies':
      return <Lessons {...data} onPressLesson={onPressLesson} />
    case 'Note':
      return <NoteBox title={title} text={data.value} />
    case 'Divider':
      return <View style={styles.divider} />
    case 'ProfilePhoto':
      return (
        <View style={styles.portrait}>
          {data.logo ? <Image source={{uri: data.logo}} alt="" style={StyleSheet.absoluteFill} /> : null}
        </View>
      )
    case 'ChoosePhoto':
      return <Photo {...block} />
    case 'ReportTitle':
      return <Heading style={styles.reportTitle}>{title}</Heading>
    case 'Heading':
      return <Heading style={styles.heading}>{title}</Heading>
    case 'Subheading':
      return <Heading style={styles.subheading}>{title}</Heading>
    case 'Panel':
      return (
        <View style={styles.panel}>
          {title ? <Text style={styles.bold}>{title}</Text> : null}
          <Text style={styles.text}>{text || data.value}</Text>
        </View>
      )
    case 'Text':
      return <Text style={styles.text}>{text}</Text>
    case 'PageBreak':
      return <View style={styles.pageBreak} />
    case 'Key':
      return <Key {...block} />
  }
}

const screenWidth = Glob.get('dimensions').width

/** The width of a block in points. Blocks state it in percent of the screen, as "50%" or 50. */
function widthOf({width}: ReportPart, defaultPercent: number) {
  const percent = Number.parseInt(String(width), 10) || defaultPercent
  return (percent / 100) * screenWidth
}

const SchoolBanner = (block: ReportPart) => {
  const {data: {logo} = {}, pull_right} = block
  return (
    <View style={[styles.banner, pull_right && {alignItems: 'flex-end'}]}>
      {/* Schools without a logo have a picture with this name instead. */}
      {logo && !logo.endsWith('missing_original.png') ? (
        <Image
          source={{uri: logo}}
          alt=""
          resizeMode="contain"
          style={{width: Math.min(200, widthOf(block, 25)), height: 60}}
        />
      ) : null}
    </View>
  )
}

const InfoRow = ({label = '', value}: {label?: string; value: ReactNode}) => (
  <View style={styles.row}>
    <Text style={styles.label}>{label}:</Text>
    <Text style={styles.value}>{value}</Text>
  </View>
)

const Photo = (block: ReportPart) => {
  const {photo, caption} = block.data ?? {}
  return (
    <View style={styles.photo}>
      {photo ? <Image source={{uri: photo}} alt="" style={[styles.picture, {width: widthOf(block, 50)}]} /> : null}
      {caption ? <Text style={styles.caption}>{caption}</Text> : null}
    </View>
  )
}

const Heading = ({style, children}: {style: object; children?: string}) => (
  <Text role="heading" aria-level={2} style={[styles.dark, style]}>
    {children}
  </Text>
)

const Key = ({values = [], descriptions = []}: ReportPart) => (
  <View style={styles.key}>
    <Text style={styles.bold}>Key:</Text>
    {range(values.length).map(n => (
      <Text key={n} style={styles.text}>
        {values[n]}: {descriptions[n]}
      </Text>
    ))}
  </View>
)

const styles = StyleSheet.create({
  dark: {color: palette.cardTitle},
  banner: {height: 60, alignItems: 'center'},
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: 16,
    paddingBottom: 10,
    borderBottomWidth: 1,
    borderBottomColor: '#E8ECF2',
  },
  label: {flexShrink: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  value: {flexShrink: 1, fontSize: 16, textAlign: 'right', color: palette.cardText},
  divider: {height: 1, marginVertical: 8, backgroundColor: palette.borderStrong},
  portrait: {
    width: 120,
    height: 120,
    alignSelf: 'center',
    borderRadius: 60,
    overflow: 'hidden',
    backgroundColor: palette.borderLight,
  },
  photo: {alignItems: 'center', gap: 8},
  picture: {height: 200, maxWidth: '100%', borderRadius: 12},
  caption: {fontSize: 14, textAlign: 'center', color: palette.cardTextMuted},
  reportTitle: {fontSize: 28, fontWeight: 'bold', textAlign: 'center'},
  heading: {fontSize: 24, fontWeight: 'bold'},
  subheading: {fontSize: 20, fontWeight: '600'},
  panel: {gap: 6, padding: 14, borderRadius: 12, backgroundColor: palette.borderLight},
  key: {gap: 4, padding: 14, borderRadius: 12, backgroundColor: '#FFFBE6'},
  bold: {fontSize: 16, fontWeight: 'bold', color: palette.cardTitle},
  text: {fontSize: 16, lineHeight: 24, color: palette.cardText},
  pageBreak: {height: 40, borderBottomWidth: 1, borderBottomColor: palette.borderStrong},
})
