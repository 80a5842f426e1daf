import {memo} from 'react'
import {StyleSheet, View} from 'react-native'
import type {PaymentMethod} from '#/core/paymentRecords'
import {PaymentMethodIcon} from '#/money/PaymentMethodIcon'
import {Glob} from '#/services/Glob'
import {CheckMark} from '#/ui/Checkbox'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useFriendlyDate} from '#/ui/useToday'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {displayedDate, type Entry, isAdmin, isIdentifiable, type SortBy} from './filterMembers'
import {UserBadge} from './UserBadge'

type Props = {
  user: Entry
  onPress: (user: Entry) => void
  sortBy: SortBy
  hideEmail?: boolean
  hideBadges?: boolean
  paymentMethod?: PaymentMethod
  /** Undefined if the list has no checkboxes. These select the members who may edit a screen. */
  isChecked?: boolean
}

/** All rows have this height, so that a long list can calculate their positions. */
export const rowHeight = 64

export const MemberRow = memo(function MemberRow({user, onPress, isChecked, hideBadges, ...details}: Props) {
  const hasCheckbox = isChecked !== undefined
  // Members who may edit all screens are always ticked.
  const isFixed = hasCheckbox && Boolean(user.privileges?.EditAllPortals)
  return (
    <Touchable
      style={styles.row}
      disabled={isFixed}
      onPress={() => onPress(user)}
      {...(hasCheckbox && {accessibilityRole: 'checkbox', 'aria-checked': isChecked || isFixed})}
    >
      {hasCheckbox ? (
        <View style={isFixed && styles.faint}>
          <CheckMark checked={isChecked || isFixed} />
        </View>
      ) : null}
      {isIdentifiable(user) ? <MemberDetails user={user} {...details} /> : <UnknownMember />}
      {hideBadges ? null : <Badges user={user} paymentMethod={details.paymentMethod} />}
    </Touchable>
  )
})

const dateLabels = {name: '', joined: 'Joined: ', lastActivity: 'Last active: '}

function MemberDetails({user, sortBy, hideEmail}: Pick<Props, 'user' | 'sortBy' | 'hideEmail'>) {
  const date = Date.parse(displayedDate(user, sortBy) ?? '')
  const friendlyDate = useFriendlyDate()
  return (
    <View style={styles.texts}>
      <Text numberOfLines={1} style={styles.name}>
        {user.firstName} {user.lastName}
      </Text>
      {hideEmail ? null : (
        <Text numberOfLines={1} style={styles.detail}>
          {user.email}
        </Text>
      )}
      {date ? (
        <Text numberOfLines={1} style={styles.detail}>
          {dateLabels[sortBy]}
          {friendlyDate(date, {isLong: false, includeYear: true})}
        </Text>
      ) : null}
    </View>
  )
}

const UnknownMember = () => (
  <View style={styles.texts}>
    <Text style={[styles.name, {color: Glob.get('dangerRed')}]}>Unknown Member</Text>
    <Text numberOfLines={2} style={styles.detail}>
      This account may have been created in error.
    </Text>
  </View>
)

function Badges({user, paymentMethod}: Pick<Props, 'user' | 'paymentMethod'>) {
  const rank = `${user.privileges?.ManageUsers ? '' : 'Limited '}${user.isSuperAdmin ? 'Super ' : ''}Admin`
  return (
    <>
      {user.isInvitation ? (
        <UserBadge text="Invited" color={Glob.get('vantiloOrange')} />
      ) : isAdmin(user) ? (
        <UserBadge text={rank} color={Glob.get('vantiloGreen')} />
      ) : null}
      {user.uid === Glob.get('demoAccountUserID') ? <UserBadge text="Demo" color="gray" /> : null}
      <PaymentMethodIcon paymentMethod={paymentMethod} />
      {user.wfIDs ? <WFLogoIcon /> : null}
    </>
  )
}

const styles = StyleSheet.create({
  row: {
    height: rowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: 'rgba(0, 0, 0, 0.06)',
  },
  faint: {opacity: 0.3},
  texts: {flex: 1},
  name: {fontSize: 16, lineHeight: 19, color: palette.textPrimary},
  detail: {fontSize: 12, lineHeight: 15, color: '#5c656d'},
})
