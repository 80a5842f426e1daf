import {useState} from 'react'
import type {CommerceConfig} from '#/data/commerce'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {FoldingCard} from '#/ui/FoldingCard'
import {Icon} from '#/ui/icons/Icon'
import {save} from '#/ui/save'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {offsettingFees} from '../fees'
import {FeeSimulator} from './FeeSimulator'
import {FeeStatement} from './FeeStatement'
import {changedFees, type FeeForm, feesOf, hasInvalidThreshold, isChange, storedForm, unsavedEdits} from './feeForm'
import {OffsetFees} from './OffsetFees'

type Props = {config: CommerceConfig}

const color = Glob.get('vantiloColor')

/** What payments cost, and the fees and discounts for payers. */
export function FeeStructure({config}: Props) {
  const [previousConfig, setPreviousConfig] = useState(config)
  const [edits, setEdits] = useState<Partial<FeeForm>>({})
  /** The input that was saved last. It counts as stored even before the updated record arrives. */
  const [savedEdits, setSavedEdits] = useState<Partial<FeeForm>>()
  const storedValues = storedForm(config)
  const form = {...storedValues, ...edits}
  const hasFeeOrDiscount = form.serviceFeeEnabled || form.achDiscountEnabled
  // If the admin switches off both the fee and the discount, their fields stay visible until that is saved.
  const [isEditing, setIsEditing] = useState(hasFeeOrDiscount)
  if (previousConfig !== config) {
    setPreviousConfig(config)
    const unsaved = unsavedEdits(edits, previousConfig, config)
    setEdits(unsaved)
    setIsEditing(storedValues.serviceFeeEnabled || storedValues.achDiscountEnabled || Object.keys(unsaved).length > 0)
  }
  const maySave = Boolean(Rex.getConfig()?.commerceBillingEnabled)
  useAskBeforeLeaving(maySave && edits !== savedEdits && isChange(edits, config))

  const enterOffsettingFees = () => {
    setIsEditing(true)
    setEdits({
      serviceFeeEnabled: true,
      serviceFeeThreshold: '0',
      achDiscountEnabled: true,
      achDiscountThreshold: '0',
      ...offsettingFees(config.vantiloFees),
    })
  }
  const saveSettings = async () => {
    const request = Database.stripeConnectedAccountUpdateServiceFeesAndDiscounts(changedFees(edits, config))
    const isSaved = await save(request, {title: 'Error', errorMessage: 'Failed to save settings. Please try again.'})
    if (!isSaved) return
    setSavedEdits(edits)
    setIsEditing(hasFeeOrDiscount)
    Analytics.logEvent('touch_commerceSettings_savedFeeStructure', form)
  }

  const isVisible = isEditing || hasFeeOrDiscount
  return (
    <FoldingCard
      title="Fee Structure"
      icon={<Icon set="FontAwesome5" name="money-bill-wave" size={20} color={color} />}
    >
      <FeeStatement fees={config.vantiloFees} />
      {isVisible ? (
        <OffsetFees form={form} onChange={changes => setEdits(others => ({...others, ...changes}))} />
      ) : null}
      {maySave ? (
        isVisible ? (
          <Button
            color={color}
            text="Save Settings"
            icon={{set: 'FontAwesome5', name: 'save'}}
            busyText=""
            isIncomplete={hasInvalidThreshold(form)}
            onPress={saveSettings}
          />
        ) : (
          <Button
            color={color}
            text="Offset Your Fees"
            icon={{set: 'FontAwesome5', name: 'percentage'}}
            onPress={enterOffsettingFees}
          />
        )
      ) : null}
      <FeeSimulator fees={feesOf(edits, config)} />
    </FoldingCard>
  )
}
