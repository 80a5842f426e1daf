import {ScrollView, StyleSheet, View} from 'react-native'
import {range} from '#/core/lists'
import type {ReportPart} from '#/core/partnerRecords'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

/** A table with a child's scores for several skills. Wide tables scroll sideways. */
export function SkillsTable({title, columns = [], skills = [], data: {scores = []} = {}}: ReportPart) {
  const words = [columns, ...scores].flat().flatMap(text => String(text ?? '').split(' '))
  // Columns are wide enough for the longest word, at 9 pixels per letter.
  const scoreWidth = 12 + 9 * Math.max(0, ...words.map(({length}) => length))
  return (
    <View style={styles.all}>
      <Text role="heading" aria-level={3} style={styles.title}>
        {title}
      </Text>
      <ScrollView horizontal contentContainerStyle={styles.filled}>
        <View style={[styles.table, styles.filled, {minWidth: (2 + columns.length) * scoreWidth}]}>
          <View style={[styles.row, styles.head]}>
            <Text style={[styles.skill, styles.bold]}>Skill</Text>
            {range(columns.length).map(c => (
              <Text key={c} style={[styles.score, styles.bold]}>
                {columns[c]}
              </Text>
            ))}
          </View>
          {range(skills.length).map(s => (
            <View key={s} style={[styles.row, styles.ruled]}>
              <Text style={styles.skill}>{skills[s]}</Text>
              {range(columns.length).map(c => (
                <Text key={c} style={[styles.score, styles.bold]}>
                  {scores[s]?.[c] || ''}
                </Text>
              ))}
            </View>
          ))}
        </View>
      </ScrollView>
    </View>
  )
}

const border = '#D3D8E0'
const styles = StyleSheet.create({
  all: {gap: 10},
  title: {fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: palette.cardTitle},
  table: {borderWidth: 1, borderColor: border, borderRadius: 8, overflow: 'hidden'},
  filled: {flexGrow: 1},
  row: {flexDirection: 'row'},
  head: {backgroundColor: palette.borderLight},
  ruled: {borderTopWidth: 1, borderTopColor: border},
  skill: {flex: 2, minWidth: 0, padding: 10, fontSize: 15, color: palette.cardText},
  score: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 10,
    paddingHorizontal: 4,
    borderLeftWidth: 1,
    borderLeftColor: border,
    fontSize: 15,
    textAlign: 'center',
  },
  bold: {fontWeight: 'bold', color: palette.cardTitle},
})
