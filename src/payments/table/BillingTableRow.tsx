/*
 * Draws one row of the billing table and computes its height without rendering it. The row keeps
 * no state: selection and expansion come in as props, and presses go out through the actions. Most
 * cells also get the loading state of their data, and show it instead of content until the data is
 * there. The table passes the computed height to its list, and the row sets the same height on
 * itself, so the layout and the calculation must change together.
 */
import {memo, type ReactNode} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {fullName, wfFullName} from '#/core/names'
import type {Subscription} from '#/core/paymentRecords'
import {pluralize} from '#/core/text'
import {formatCents} from '#/money/amounts'
import {otherPayerName, productText} from '#/money/purchases'
import {isBilledAfterLeaving} from '#/money/states'
import {appColorOnWhite} from '#/ui/appColors'
import {ChildCard} from '#/ui/ChildCard'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {StickyAtLeftEdge} from '#/ui/WideList'
import {Avatar} from './Avatar'
import type {BillingRow} from './billingRows'
import {CheckboxIcon} from './CheckboxIcon'
import {monthlyTotal} from './forecast'
import {columnWidths, isPaged, red} from './layout'
import {methodText, PaymentMethodCell} from './PaymentMethodCell'
import {heightOfLines, SubscriptionLines, type SubscriptionsProps} from './SubscriptionLines'
import type {RowActions} from './useRowActions'

/** Loading state of a column. Before its data has loaded, an empty cell doesn't mean "none". */
export type LoadState = 'loading' | 'failed' | 'loaded'
/**
 * The state is kept for each source of data, so a failed read spoils only its own cells. Both the
 * outstanding and the overdue cell depend on "amounts".
 */
type ColumnStates = Record<'profiles' | 'paymentMethods' | 'subscriptions' | 'amounts', LoadState>

type Props = {
  row: BillingRow
  /**
   * The memo of the row compares props by identity, so this object must stay the same while its
   * states do. BillingTable keeps it in a useMemo for that; a new object on each render would
   * render all visible rows again.
   */
  columnStates: ColumnStates
  /**
   * True only for a row with both a child and a payer, the same condition under which the row has
   * a checkbox.
   */
  isSelected: boolean
  isExpanded: boolean
  /**
   * A percentage, 0 while the discount is disabled or not loaded.
   */
  bankDiscount: number
  actions: RowActions
}

/** A row of the billing table: a child, or a customer with records that belong to no child of the school. */
export const BillingTableRow = memo(function BillingTableRow(props: Props) {
  const {row, columnStates, isSelected, isExpanded, bankDiscount, actions} = props
  const {child, payer, paymentMethod, subscriptions} = row
  const name = child ? wfFullName(child) : row.account.name
  // A row can be marked as expanded without having subscriptions, and then it must look collapsed.
  // heightOfRow tests the same condition; if the two differed, the row would reserve space for
  // lines that it doesn't draw.
  const showsSubscriptions = isExpanded && subscriptions.length > 0
  // Until the child's payer has loaded, all payers would seem to be other people.
  const canNamePayers = child && columnStates.profiles === 'loaded'
  // Given to both the tags in the cell and the expanded lines, so that they name the same people.
  // It returns undefined for a row without a child, too.
  const otherPayerOf = (subscription: Subscription) =>
    canNamePayers ? otherPayerName(subscription, payer?.commerce?.stripeCustomerID) : undefined
  // A child's row opens the child even without a payer, and the button for assigning a payment
  // profile relies on that. A row with neither child nor payer has nothing to open, so its cells
  // are no buttons.
  const openAccount = child ? () => actions.openChild(child) : payer && (() => actions.openAccount(payer))
  // The order of the styles matters: the selected style comes last, so a row that is both selected
  // and expanded has a border of 4, not 3. The margin of the cells checks the selection first for
  // the same reason. The child or account cell gets no loading state, since its content comes with
  // the row itself.
  return (
    <View
      style={[
        styles.row,
        {height: heightOfRow(row, isExpanded)},
        showsSubscriptions && {borderLeftWidth: 3, borderLeftColor: appColorOnWhite()},
        isSelected && styles.selected,
      ]}
    >
      <View
        style={[
          styles.cells,
          {height: heightOfCells(row)},
          // Compensates the width of the row's border, so that the cells stay below their titles.
          {marginLeft: isSelected ? -4 : showsSubscriptions ? -3 : 0},
        ]}
      >
        {child && payer ? (
          <Touchable
            accessibilityRole="checkbox"
            accessibilityLabel={`Select ${child.first_name ?? ''} ${child.last_name ?? ''}`}
            aria-checked={isSelected}
            style={styles.select}
            onPress={() => actions.toggleSelected(child.id)}
          >
            <CheckboxIcon isChecked={isSelected} />
          </Touchable>
        ) : (
          <View style={styles.select} />
        )}
        {child ? (
          <View style={styles.child}>
            <ChildCard
              unstyledContainer
              // The row doesn't know the names of the classrooms, so the card would show their ids.
              child={{...child, classroom_ids: []}}
              onPress={openAccount}
            />
          </View>
        ) : (
          <Cell style={styles.account} onPress={openAccount}>
            <Avatar name={row.account.name} size={40} />
            <View style={styles.words}>
              <Text numberOfLines={1} style={styles.name}>
                {row.account.name}
              </Text>
              <View style={styles.email}>
                <Icon set="MaterialIcons" name="mail-outline" size={12} color="#6c757d" />
                <Text numberOfLines={1} style={styles.detail}>
                  {row.account.email}
                </Text>
              </View>
            </View>
          </Cell>
        )}
        {!child ? (
          <View style={styles.profile} />
        ) : payer ? (
          <Cell loadState={columnStates.profiles} style={styles.profile} onPress={() => actions.openProfile(payer)}>
            <Avatar name={fullName(payer)} size={32} />
            <View style={styles.words}>
              <Text numberOfLines={1} style={styles.payer}>
                {fullName(payer)}
              </Text>
              <Text numberOfLines={1} style={styles.detail}>
                {payer.email}
              </Text>
            </View>
          </Cell>
        ) : (
          <Cell
            loadState={columnStates.profiles}
            style={styles.profile}
            label={`Assign Payment Profile to ${name}`}
            onPress={openAccount}
          >
            <View style={styles.assign}>
              <Icon set="MaterialIcons" name="person-add" size={14} color="#634507" />
              <Text style={styles.assignText}>Assign Payment Profile</Text>
            </View>
          </Cell>
        )}
        <Cell
          loadState={columnStates.paymentMethods}
          style={styles.method}
          label={paymentMethod && `${methodText(paymentMethod)}, ${name}`}
          onPress={paymentMethod && payer && (() => actions.openPaymentMethod(payer, row.type))}
        >
          {paymentMethod ? <PaymentMethodCell method={paymentMethod} bankDiscount={bankDiscount} /> : null}
        </Cell>
        <Cell
          loadState={columnStates.subscriptions}
          style={styles.subscriptions}
          label={`${subscriptionsText(subscriptions)}, ${name}`}
          isExpanded={showsSubscriptions}
          onPress={subscriptions.length > 0 ? () => actions.toggleExpanded(row.key) : undefined}
        >
          {subscriptions.length > 0 ? (
            <>
              <SubscriptionsCell subscriptions={subscriptions} otherPayerOf={otherPayerOf} />
              <Icon
                set="MaterialIcons"
                name={showsSubscriptions ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
                size={22}
                color={palette.cardTextMuted}
              />
            </>
          ) : null}
        </Cell>
        <Amount
          loadState={columnStates.amounts}
          cents={row.outstanding}
          label={`open, ${name}`}
          note={canNamePayers ? otherDebtorsText(row) : ''}
          style={styles.outstanding}
          onPress={openAccount}
        />
        <Amount
          loadState={columnStates.amounts}
          cents={row.overdue}
          label={`overdue, ${name}`}
          isOverdue
          style={styles.overdue}
          onPress={openAccount}
        />
      </View>
      {/* If the table is wider than the screen, the name stays visible at the left edge while the user scrolls. */}
      {isPaged ? (
        <StickyAtLeftEdge scrollThreshold={columnWidths.select + columnWidths.account} width={200}>
          <Text numberOfLines={1} style={styles.label}>
            {name}
          </Text>
        </StickyAtLeftEdge>
      ) : null}
      {showsSubscriptions ? (
        <SubscriptionLines {...{subscriptions, otherPayerOf}} onPress={actions.openSubscription} />
      ) : null}
    </View>
  )
})

type CellProps = {
  /**
   * If left out, the cell counts as loaded.
   */
  loadState?: LoadState
  style: StyleProp<ViewStyle>
  /** Accessible name. It contains the account's name for users who can't see the row. */
  label?: string
  /**
   * Has no effect until the cell has loaded.
   */
  onPress?: () => void
  /**
   * Stays undefined for cells that can't expand, so that they aren't announced as collapsed.
   */
  isExpanded?: boolean
  children?: ReactNode
}

/**
 * A cell of the table. It is a button only if it opens something. Its skeleton isn't animated, since hundreds may be
 * loading at the same time.
 */
function Cell({loadState = 'loaded', style, label, onPress, isExpanded, children}: CellProps) {
  // Both conditions are needed. While the profiles load, a child may seem to have no payer, and a
  // button would already offer to assign one. The label is used only in this branch.
  if (loadState === 'loaded' && onPress) {
    return (
      <Touchable style={style} accessibilityLabel={label} aria-expanded={isExpanded} onPress={onPress}>
        {children}
      </Touchable>
    )
  }
  // Has the same style as the button above, so the cell keeps its width in each state and the
  // columns stay aligned. Once loaded, a cell without children is simply blank, which then does
  // mean "none".
  return (
    <View style={style}>
      {loadState === 'loading' ? <View aria-busy style={styles.bar} /> : null}
      {loadState === 'failed' ? <Text style={styles.detail}>Not loaded</Text> : null}
      {loadState === 'loaded' ? children : null}
    </View>
  )
}

/**
 * With isShared and the debtors Ann and Bob, this gives "partly billed to Ann, Bob". Without other
 * debtors the text is empty, and Amount then leaves out the note.
 */
const otherDebtorsText = ({otherDebtors, isShared}: BillingRow) =>
  otherDebtors.length > 0 ? `${isShared ? 'partly ' : ''}billed to ${otherDebtors.join(', ')}` : ''

/**
 * The children are excluded because Amount builds them itself from the cents and the note.
 */
type AmountProps = Omit<CellProps, 'children'> & {
  /**
   * At 0 or less, the cell stays blank and can't be pressed.
   */
  cents: number
  isOverdue?: boolean
  /** Who owes the amount, if it isn't the row's payer. */
  note?: string
}

/**
 * The label and onPress are taken out of the rest, so that the cell gets the versions built here.
 * The spoken label joins the amount, the given label and the note, since the label of a button
 * stands in for the text inside it.
 */
const Amount = ({cents, isOverdue, note, label, onPress, ...cell}: AmountProps) => (
  <Cell
    {...cell}
    label={`${formatCents(cents)} ${label}${note ? `, ${note}` : ''}`}
    onPress={cents > 0 ? onPress : undefined}
  >
    {cents > 0 ? (
      <View style={styles.words}>
        <Text style={[styles.amount, isOverdue && styles.overdueAmount]}>{formatCents(cents)}</Text>
        {note ? (
          <Text numberOfLines={2} style={styles.detail}>
            {note}
          </Text>
        ) : null}
      </View>
    ) : null}
  </Cell>
)

/**
 * The total is in cents and is rounded to whole dollars: 12345 becomes "~$123/mo total". The same
 * text serves as the visible summary and in the cell's accessible label, so the two can't drift
 * apart.
 */
const subscriptionsText = (subscriptions: Subscription[]) =>
  `${pluralize(subscriptions.length, 'Subscription')}, ~$${Math.round(monthlyTotal(subscriptions) / 100)}/mo total`

function SubscriptionsCell({subscriptions, otherPayerOf}: SubscriptionsProps) {
  const {length} = subscriptions
  // Shows at most two subscriptions and counts the others: five give two tags and "+3 more".
  // heightOfCells relies on this limit.
  return (
    <View style={styles.words}>
      <Text numberOfLines={1} style={styles.plans}>
        {subscriptionsText(subscriptions)}
      </Text>
      {subscriptions.slice(0, 2).map(subscription => {
        const otherPayer = otherPayerOf(subscription)
        // A payer who has left matters more than a payer who is someone else, so only the first
        // warning is shown if both apply. It doesn't use otherPayerOf, so it can appear before the
        // profiles have loaded. Any warning also switches the tag to the amber style.
        const warning = isBilledAfterLeaving(subscription)
          ? 'Payer has left: '
          : otherPayer
            ? `${otherPayer} pays: `
            : ''
        return (
          <Text key={subscription.id} numberOfLines={1} style={[styles.tag, warning !== '' && styles.otherPayer]}>
            {warning}
            {productText(subscription)}
          </Text>
        )
      })}
      {length > 2 ? <Text style={styles.tag}>+{length - 2} more</Text> : null}
    </View>
  )
}

/**
 * The summary takes 18 and each tag 24, a line of 20 with a margin of 4. Three or more
 * subscriptions need the summary, two tags and the line with the rest: 18 + 3 * 24 = 90, which
 * fits into 124. The height stops growing there because no more tags are drawn. Changes to these
 * font metrics or to the number of tags must be matched here.
 */
const heightOfCells = ({subscriptions: {length}}: BillingRow) => (length > 2 ? 124 : length > 1 ? 98 : 80)

/**
 * Used by the row for its own height, and by the table for its list and for the spacer that keeps
 * the scroll position during a reload. With three subscriptions it is 124 when collapsed, and 124
 * plus heightOfLines(3) when expanded.
 */
export const heightOfRow = (row: BillingRow, isExpanded: boolean) =>
  heightOfCells(row) + (isExpanded && row.subscriptions.length > 0 ? heightOfLines(row.subscriptions.length) : 0)

/**
 * Spread first in the styles below, so that a column can override a value, as the payment method
 * does with a gap of 6.
 */
const cell: ViewStyle = {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 12}

/**
 * The widths come from the shared layout, which keeps the cells below their titles. The left
 * border of the selected style is 4 wide, and the row repeats that number as a negative margin, so
 * both must change together. The red of overdue amounts passes through asTextOnWhite because it is
 * used for text here.
 */
const styles = StyleSheet.create({
  row: {borderBottomWidth: 1, borderBottomColor: palette.borderLight, backgroundColor: 'white'},
  selected: {borderLeftWidth: 4, borderLeftColor: palette.green, borderTopLeftRadius: 8, borderBottomLeftRadius: 8},
  cells: {flexDirection: 'row', overflow: 'hidden'},
  select: {width: columnWidths.select, alignItems: 'center', justifyContent: 'center'},
  child: {width: columnWidths.account, justifyContent: 'center', paddingHorizontal: 12},
  account: {...cell, width: columnWidths.account},
  profile: {...cell, width: columnWidths.paymentProfile},
  method: {...cell, gap: 6, width: columnWidths.paymentMethod},
  subscriptions: {...cell, width: columnWidths.subscriptions},
  outstanding: {...cell, width: columnWidths.outstanding},
  overdue: {...cell, width: columnWidths.overdue},
  words: {flex: 1, alignItems: 'flex-start'},
  label: {
    paddingTop: 1,
    paddingLeft: 12,
    fontSize: 11,
    lineHeight: 14,
    fontWeight: '600',
    color: palette.cardTextMuted,
  },
  name: {fontSize: 16, fontWeight: 'bold', color: '#212529'},
  email: {flexDirection: 'row', alignItems: 'center', gap: 4},
  detail: {flexShrink: 1, fontSize: 12, color: palette.cardTextMuted},
  payer: {fontSize: 14, color: palette.cardTitle},
  assign: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 20,
    backgroundColor: '#F3A712',
  },
  assignText: {fontSize: 11, fontWeight: '600', color: '#634507'},
  bar: {width: '70%', height: 14, borderRadius: 7, backgroundColor: palette.border},
  plans: {fontSize: 13, lineHeight: 18, color: palette.cardTitle},
  tag: {
    maxWidth: '100%',
    marginTop: 4,
    paddingHorizontal: 8,
    borderRadius: 10,
    backgroundColor: palette.borderLight,
    fontSize: 12,
    lineHeight: 20,
    color: palette.cardText,
  },
  otherPayer: {backgroundColor: '#FEF5E7', color: '#B45309'},
  amount: {fontSize: 15, fontWeight: 'bold', color: palette.cardTitle},
  overdueAmount: {color: asTextOnWhite(red)},
})
