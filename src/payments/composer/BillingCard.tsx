import {StyleSheet, View} from 'react-native'
import {fullName, wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {Icon} from '#/ui/icons/Icon'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {composerAccent} from './accent'

/** Shows who is billed: the payer and, if the invoice is for a child, the child. Not used for several accounts. */
export const BillingCard = ({payer, child}: {payer?: Member | null; child?: Child}) => (
  <View style={[Style.get('card'), styles.card]}>
    <View style={styles.row}>
      <Icon set="MaterialIcons" name="account-circle" size={46} color={asTextOnWhite(composerAccent())} />
      <View style={styles.words}>
        <Text style={styles.name}>{fullName(payer)}</Text>
        <Text style={styles.detail}>{payer?.email}</Text>
      </View>
    </View>
    {child ? (
      <View style={[styles.row, styles.child]}>
        <PersonAvatar person={child} size={46} color="#3182CE" />
        <View style={styles.words}>
          <View style={styles.label}>
            <Icon set="MaterialIcons" name="child-care" size={14} color={palette.cardTextMuted} />
            <Text style={styles.labelText}>Child Account</Text>
          </View>
          <Text style={styles.name}>{wfFullName(child)}</Text>
        </View>
      </View>
    ) : null}
  </View>
)

const styles = StyleSheet.create({
  card: {gap: 14, marginTop: 0, padding: 16, borderRadius: 16},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  child: {paddingTop: 14, borderTopWidth: 1, borderTopColor: palette.border},
  words: {flex: 1, gap: 2},
  name: {fontSize: 17, fontWeight: '600', color: palette.cardTitle},
  detail: {fontSize: 14, color: palette.cardTextMuted},
  label: {flexDirection: 'row', alignItems: 'center', gap: 4},
  labelText: {fontSize: 12, color: palette.cardTextMuted},
})
