import {useState} from 'react'
import type {VantiloFees as Fees} from '#/core/paymentRequests'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {useLive} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {FeeField} from './FeeField'
import {formatCentsText, formatPercentText, parseCents, parsePercent} from './feeTexts'

/** Fees as edited here. `storedFees` is what was stored when the editing began, as JSON. */
type Edits = {storedFees: string; fees: Fees}

/** The platform's share of the payments in this app. */
export function VantiloFees() {
  const commerce = useLive(show => Database.subscribeToCommerce(show), []).value
  const [edits, setEdits] = useState<Edits>()

  // If a colleague stores new fees, they replace those that are being edited here. Changes to other payment settings
  // don't.
  const currentFees = commerce?.config?.vantiloFees ?? {}
  const storedFees = JSON.stringify(currentFees)
  const fees = edits?.storedFees === storedFees ? edits.fees : currentFees
  const {overallPercent, card = {}, ach = {}} = fees
  const change = (changes: Fees) => setEdits({storedFees, fees: {...fees, ...changes}})
  // With an overall fee of 0, cards and bank transfers (ACH) have their own fees.
  const isByMethod = overallPercent === 0
  const isInvalid = [overallPercent, ...Object.values(card), ...Object.values(ach)].some(Number.isNaN)

  const saveFees = () =>
    save(Database.stripeConnectedAccountUpdateVantiloFees(fees), {
      title: 'Error saving Vantilo fees',
      errorMessage: 'Unknown error',
    })

  return (
    <>
      <SectionHeading>Vantilo Payments Settings</SectionHeading>
      <Text>
        <Text style={{fontWeight: 'bold'}}>Stripe Connected Account ID:</Text>{' '}
        {commerce?.config?.stripeConnect?.accountID || 'Not set up yet'}
      </Text>
      <FeeField
        header="Vantilo Fee: Overall Percent"
        isOff={isByMethod}
        description={
          isByMethod ? undefined : `Vantilo takes ${formatPercentText(overallPercent)}% of every transaction`
        }
        placeholder="1"
        value={formatPercentText(overallPercent)}
        onChangeText={text => change({overallPercent: parsePercent(text)})}
      />
      {isByMethod ? (
        <>
          <FeeField
            header="Cards: Percent"
            description={`${formatPercentText(card.percent)}% of each card transaction goes to Vantilo`}
            placeholder="1"
            value={formatPercentText(card.percent)}
            onChangeText={text => change({card: {...card, percent: parsePercent(text)}})}
          />
          <FeeField
            header="Cards: Cents Per Transaction"
            description={`${formatCentsText(card.centsPerTransaction)}¢ per card transaction goes to Vantilo`}
            placeholder="10"
            value={formatCentsText(card.centsPerTransaction)}
            onChangeText={text => change({card: {...card, centsPerTransaction: parseCents(text)}})}
          />
          <FeeField
            header="ACH: Vantilo + Stripe Percent"
            description={`${formatPercentText(ach.percentCombinedWithStripe)}% of each ACH transaction goes to Vantilo + Stripe`}
            placeholder="1"
            value={formatPercentText(ach.percentCombinedWithStripe)}
            onChangeText={text => change({ach: {...ach, percentCombinedWithStripe: parsePercent(text)}})}
          />
          <FeeField
            header="ACH: Vantilo + Stripe Max Fee (Cents)"
            description={`${formatCentsText(ach.maxFeeCentsCombinedWithStripe)}¢ is the maximum fee Vantilo + Stripe will charge per transaction`}
            placeholder="10"
            value={formatCentsText(ach.maxFeeCentsCombinedWithStripe)}
            onChangeText={text => change({ach: {...ach, maxFeeCentsCombinedWithStripe: parseCents(text)}})}
          />
        </>
      ) : null}
      <Button text="Save" small flat align="left" isIncomplete={isInvalid} onPress={saveFees} />
    </>
  )
}
