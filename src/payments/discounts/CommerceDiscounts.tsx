import {useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {type Outcome, outcomeOf} from '#/core/outcomes'
import type {Coupon} from '#/core/paymentRecords'
import {blockUnloadWhile} from '#/device/blockUnloadWhile'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {FloatingActionButton} from '#/ui/FloatingActionButton'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite, blackOrWhiteOn} from '#/ui/readable'
import {SearchBar} from '#/ui/SearchBar'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {showToast} from '#/ui/Toast'
import {useWarnBeforeUnload} from '#/ui/useAskBeforeLeaving'
import {useBusy} from '#/ui/useBusy'
import {CardListScreen} from '../CardListScreen'
import {searchRecords} from '../searchRecords'
import {useReadWithRefetchState} from '../useReadWithRefetchState'
import {DiscountForm} from './DiscountForm'
import {DiscountItem} from './DiscountItem'
import {discountRequest, discountSearchTexts, emptyDiscount} from './discounts'

/** Shows a toast with the outcome. Returns whether the operation succeeded. */
function showOutcome(outcome: Outcome<unknown>, successText: string, errorText: string) {
  if (outcome.isDone) showToast('success', 'Success', successText)
  else if (outcome.ending === 'unknown') showToast('info', 'Did it work? 🤔', outcome.message)
  else showToast('error', 'Error', outcome.message || errorText)
  return outcome.isDone
}

const readCoupons = async () => (await Database.stripeConnectedAccountFetchCoupons()).coupons?.data ?? []

/** The discounts for invoices. They can be created and deleted, but not edited. */
export function CommerceDiscounts() {
  const showDialog = useDialog()
  // After a change, the old list is hidden while it reloads, so that nobody looks for the change there.
  const coupons = useReadWithRefetchState(readCoupons)
  const [query, setQuery] = useState('')
  const [fields, setFields] = useState(emptyDiscount)
  const [isFormOpen, setIsFormOpen] = useState(false)
  useWarnBeforeUnload(isFormOpen && Boolean(fields.name || fields.value || fields.description))

  /** Reloads the list and clears the search, so that a new discount is visible. */
  const reloadAfter = (outcome: Outcome<unknown>) => {
    // If the server refuses, an earlier attempt may have created or deleted the discount.
    if (!outcome.isDone && outcome.ending !== 'refused') return
    setQuery('')
    void coupons.refetch()
  }
  const create = useBusy(async () => {
    const creating = Database.stripeConnectedAccountCreateCoupon(discountRequest(fields))
    const outcome = await outcomeOf(blockUnloadWhile(creating))
    reloadAfter(outcome)
    if (!showOutcome(outcome, 'Discount created successfully', 'Failed to create discount')) return
    setFields(emptyDiscount)
    setIsFormOpen(false)
  })
  const remove = async (id: string) => {
    const outcome = await outcomeOf(blockUnloadWhile(Database.stripeConnectedAccountDeleteCoupon(id)))
    showOutcome(outcome, 'Discount deleted successfully', 'Failed to delete discount')
    reloadAfter(outcome)
  }
  const askToRemove = ({id}: Coupon) =>
    showDialog({
      title: 'Delete Discount',
      message:
        "Are you sure you want to delete this discount?\n\nThis action cannot be undone. Deleting this discount will not affect discounts for customers who have already received the discount, but new redemptions of the discount won't be allowed.",
      cancel: {text: 'Cancel'},
      confirm: {text: 'Delete', color: '#E53E3E', onPress: () => void remove(id)},
    })

  const {isLoading, failure} = coupons
  const matches = searchRecords(coupons.value ?? [], query, discountSearchTexts)
  const color = asTextOnWhite(Rex.getConfig()?.colors?.navbar || '#6C63FF')
  const openForm = () => setIsFormOpen(true)
  return (
    <CardListScreen
      title="Discount Management"
      style={styles.list}
      wait={failure && !isLoading ? coupons : []}
      header={
        isLoading || failure ? null : (
          <SearchBar
            placeholder="Search discounts..."
            customWidth={Glob.get('dimensions').width - 40}
            customStyle={styles.search}
            initialText={query}
            onChangeText={setQuery}
          />
        )
      }
      top={
        matches.length > 0 && !isLoading ? (
          <HelpText
            noteStyle
            text="Note: Stripe doesn't allow editing discounts once they are created. To edit a discount, you must delete it and create a new one."
          />
        ) : undefined
      }
      rows={isLoading ? [] : matches}
      rowKey={keyOf}
      renderRow={coupon => <DiscountItem coupon={coupon} onDelete={() => askToRemove(coupon)} />}
      emptyView={
        isLoading ? (
          <ActivityIndicator size="large" color={color} accessibilityLabel="Loading" style={styles.loading} />
        ) : (
          <View style={[Style.get('card'), styles.none]}>
            <Icon set="MaterialIcons" name="loyalty" size={64} color={getSuperLightColor(color, 0.5)} />
            <Text style={styles.title}>No discounts found</Text>
            <Text style={styles.text}>
              {query ? 'Try changing your search query' : 'Create your first discount to start offering special prices'}
            </Text>
            {query ? null : (
              <Button text="Create Discount" icon={{set: 'MaterialIcons', name: 'add'}} onPress={openForm} />
            )}
          </View>
        )
      }
      footer={
        <>
          {isLoading ? null : (
            <FloatingActionButton
              label="Add a discount"
              icon={<Icon set="MaterialIcons" name="add" size={32} color={blackOrWhiteOn(palette.green)} />}
              style={styles.add}
              onPress={openForm}
            />
          )}
          {isFormOpen ? (
            <DiscountForm
              fields={fields}
              onChange={setFields}
              isCreating={create.isBusy}
              onCreate={create.run}
              onClose={() => setIsFormOpen(false)}
            />
          ) : null}
        </>
      }
    />
  )
}

const keyOf = ({id}: Coupon) => id

const styles = StyleSheet.create({
  // Leaves room below the last card, so that it can be scrolled above the floating button.
  list: {paddingHorizontal: 20, paddingBottom: 110},
  search: {maxWidth: 'auto', marginBottom: 8},
  loading: {marginTop: 80},
  none: {alignItems: 'center', gap: 12, marginTop: 30},
  title: {fontSize: 18, fontWeight: 'bold', color: palette.cardTitle},
  text: {fontSize: 15, textAlign: 'center', color: palette.cardTextMuted},
  add: {right: 24, bottom: 24, width: 64, height: 64, backgroundColor: palette.green},
})
