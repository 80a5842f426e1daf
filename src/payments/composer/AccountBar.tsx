import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {AccountToBill} from '#/core/billing'
import {getTranslucentColor} from '#/core/colors'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {LongList} from '#/ui/LongList'
import {palette} from '#/ui/palette'
import {asTextOnTint, asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {composerAccent} from './accent'
import {PayerLine} from './PayerLine'
import type {Payers} from './usePayers'

type Props = {accounts: AccountToBill[]; payers: Payers; amount: string}
type Row = {index: number; account: AccountToBill; payers: Payers}

/** Says how many accounts are billed, and expands to a list of them. */
export function AccountBar({accounts, payers, amount}: Props) {
  const [isExpanded, setIsExpanded] = useState(false)
  const accent = asTextOnWhite(composerAccent())
  return (
    <View style={styles.bar}>
      <Touchable aria-expanded={isExpanded} style={styles.banner} onPress={() => setIsExpanded(!isExpanded)}>
        <Icon set="MaterialIcons" name="group" size={24} color={accent} />
        <Text style={styles.text}>
          You're billing {accounts.length} accounts (${amount} each)
        </Text>
        <Icon
          set="MaterialIcons"
          name={isExpanded ? 'expand-less' : 'expand-more'}
          size={24}
          color={palette.cardText}
        />
      </Touchable>
      {isExpanded ? (
        <View style={[styles.list, {height: Math.min(200, accounts.length * rowHeight)}]}>
          <LongList
            rows={accounts.map((account, index) => ({index, account, payers}))}
            rowKey={rowKey}
            renderRow={renderRow}
            heightOf={heightOf}
            style={styles.rows}
          />
        </View>
      ) : null}
    </View>
  )
}

const rowHeight = 56
const heightOf = () => rowHeight
const rowKey = ({index}: Row) => String(index)

function renderRow({account, payers}: Row) {
  const accent = composerAccent()
  return (
    <View style={styles.row}>
      <View style={[styles.badge, {backgroundColor: getTranslucentColor(accent, 0.125)}]}>
        <Icon
          set="MaterialIcons"
          name={account.type === 'child' ? 'child-care' : 'person'}
          size={20}
          color={asTextOnTint(accent)}
        />
      </View>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {account.name}
        </Text>
        <PayerLine account={account} payers={payers} />
      </View>
    </View>
  )
}

const width = 0.9 * Glob.get('dimensions').width

const styles = StyleSheet.create({
  bar: {
    width: '100%',
    alignItems: 'center',
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: palette.border,
    backgroundColor: 'white',
  },
  banner: {
    width,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    borderRadius: 10,
    backgroundColor: '#F1F5F9',
  },
  text: {flex: 1, fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  list: {width, marginTop: 8},
  rows: {paddingBottom: 0},
  row: {height: rowHeight, flexDirection: 'row', alignItems: 'center', gap: 12},
  badge: {width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: 18},
  words: {flex: 1, gap: 2},
  name: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
})
