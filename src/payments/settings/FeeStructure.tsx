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
import {changedFees, type FeeForm, feesOf, isChange, isMistaken, stillTyped, storedForm} from './feeForm'
import {OffsetFees} from './OffsetFees'

type Props = {config: CommerceConfig}

const color = Glob.get('vantiloColor')

/** What payments cost, and the fees and discounts for payers. */
export function FeeStructure({config}: Props) {
  const [stored, setStored] = useState(config)
  const [typed, setTyped] = useState<Partial<FeeForm>>({})
  /** The input that was saved last. It counts as stored even before the updated record arrives. */
  const [saved, setSaved] = useState<Partial<FeeForm>>()
  const before = storedForm(config)
  const form = {...before, ...typed}
  const isOffset = form.serviceFeeEnabled || form.achDiscountEnabled
  // Keeps the fields visible after both have been switched off, until this is saved.
  const [isEditing, setIsEditing] = useState(isOffset)
  if (stored !== config) {
    setStored(config)
    const kept = stillTyped(typed, stored, config)
    setTyped(kept)
    setIsEditing(before.serviceFeeEnabled || before.achDiscountEnabled || Object.keys(kept).length > 0)
  }
  const maySave = Boolean(Rex.getConfig()?.commerceBillingEnabled)
  useAskBeforeLeaving(maySave && typed !== saved && isChange(typed, config))

  const offset = () => {
    setIsEditing(true)
    setTyped({
      serviceFeeEnabled: true,
      serviceFeeThreshold: '0',
      achDiscountEnabled: true,
      achDiscountThreshold: '0',
      ...offsettingFees(config.vantiloFees),
    })
  }
  const saveSettings = async () => {
    const saving = Database.stripeConnectedAccountUpdateServiceFeesAndDiscounts(changedFees(typed, config))
    const isSaved = await save(saving, {title: 'Error', sentence: 'Failed to save settings. Please try again.'})
    if (!isSaved) return
    setSaved(typed)
    setIsEditing(isOffset)
    Analytics.logEvent('touch_commerceSettings_savedFeeStructure', form)
  }

  const isVisible = isEditing || isOffset
  return (
    <FoldingCard
      title="Fee Structure"
      icon={<Icon set="FontAwesome5" name="money-bill-wave" size={20} color={color} />}
    >
      <FeeStatement fees={config.vantiloFees} />
      {isVisible ? <OffsetFees form={form} change={changes => setTyped(others => ({...others, ...changes}))} /> : null}
      {maySave ? (
        isVisible ? (
          <Button
            color={color}
            text="Save Settings"
            icon={{set: 'FontAwesome5', name: 'save'}}
            busyText=""
            isIncomplete={isMistaken(form)}
            onPress={saveSettings}
          />
        ) : (
          <Button
            color={color}
            text="Offset Your Fees"
            icon={{set: 'FontAwesome5', name: 'percentage'}}
            onPress={offset}
          />
        )
      ) : null}
      <FeeSimulator fees={feesOf(typed, config)} />
    </FoldingCard>
  )
}
