import {StyleSheet} from 'react-native'
import {fullName} from '#/core/names'
import type {Member} from '#/core/records'
import {Text} from '#/ui/Text'

/** Says who can be rated with the QR code below. */
export const EvaluationCardTop = ({member}: {member: Member}) => (
  <>
    <Text role="heading" style={styles.name}>
      {fullName(member)}
    </Text>
    <Text style={styles.request}>Scan to provide feedback on the performance of {fullName(member)}:</Text>
  </>
)

const styles = StyleSheet.create({
  name: {fontSize: 40, textAlign: 'center'},
  request: {fontSize: 20, textAlign: 'center'},
})
