import {useEffect, useState} from 'react'
import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {formatDollars} from '#/money/amounts'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {FoldingCard} from '#/ui/FoldingCard'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {applies, customerTotal, type FeeSettings, shareOf} from '../fees'

const examples = [
  {amount: 10, label: 'T-Shirt', icon: 'tshirt'},
  {amount: 100, label: 'Field Trip', icon: 'bus'},
  {amount: 1000, label: 'Tuition', icon: 'graduation-cap'},
]

const methods = [
  {method: 'card', label: 'Card', icon: 'credit-card'},
  {method: 'ach', label: 'ACH', icon: 'university'},
] as const

const color = Glob.get('vantiloColor')

/**
 * What the payment processor and the platform charge the app's owner for a payment, in cents, by payment method.
 * Undefined while loading, null if that failed.
 */
type Cost = {card?: number; ach?: number} | null | undefined

/** Loads the costs of payments of these amounts, once for each amount. `retry` repeats the requests that failed. */
function useCosts(amounts: number[]) {
  const [costs, setCosts] = useState(new Map<number, Cost>())
  // As a text, so that the effect runs only if the amounts have changed.
  const missing = amounts.filter(amount => !costs.has(amount)).join()
  useEffect(() => {
    for (const amount of missing ? new Set(missing.split(',').map(Number)) : []) {
      const store = (cost: Cost) => setCosts(others => new Map(others).set(amount, cost))
      store(undefined)
      Database.stripeConnectedAccountCalculateTransactionFees(100 * amount).then(
        ({totalFee}) => store(totalFee ?? {}),
        error => {
          console.log('Failed to calculate transaction fees:', error)
          store(null)
        },
      )
    }
  }, [missing])
  const retry = () => setCosts(all => new Map([...all].filter(([, cost]) => cost !== null)))
  return {costs: amounts.map(amount => costs.get(amount)), retry}
}

/** Examples of what payers pay, and how much of it the app's owner receives. */
export function FeeSimulator({fees}: {fees: Required<FeeSettings>}) {
  const [example, setExample] = useState(1)
  const [method, setMethod] = useState<'card' | 'ach'>('card')
  const {amount} = examples[example] ?? {amount: 0}
  const total = customerTotal(amount, method, fees)
  // The cost of the base amount isn't shown. It only tells whether costs can be calculated at all.
  const {
    costs: [baseCost, totalCost],
    retry,
  } = useCosts([amount, total])

  return (
    <FoldingCard
      startOpen
      title="Fee Simulator"
      detail="A transparent breakdown of fees"
      icon={<Icon set="FontAwesome5" name="info-circle" size={20} color={color} />}
      style={styles.card}
    >
      <Text style={styles.question}>Select an example transaction:</Text>
      <View role="radiogroup" aria-label="Example transaction" style={styles.options}>
        {examples.map(({amount, label, icon}, n) => (
          <Option
            key={label}
            text={`$${amount}\n${label}`}
            icon={icon}
            isSelected={n === example}
            onPress={() => {
              setExample(n)
              retry()
            }}
          />
        ))}
      </View>
      <Text style={styles.question}>Select a payment method:</Text>
      <View role="radiogroup" aria-label="Payment method" style={styles.options}>
        {methods.map(({method: one, label, icon}) => (
          <Option
            key={one}
            text={label}
            icon={icon}
            isSelected={one === method}
            onPress={() => {
              setMethod(one)
              retry()
            }}
          />
        ))}
      </View>
      <Text style={styles.question}>Fee breakdown:</Text>
      <View style={styles.box}>
        {baseCost === undefined || totalCost === undefined ? (
          <ActivityIndicator color={color} accessibilityLabel="Calculating" />
        ) : (
          <>
            <Row label="Base Amount:" value={formatDollars(amount)} />
            {baseCost ? <Breakdown amount={amount} total={total} method={method} fees={fees} cost={totalCost} /> : null}
          </>
        )}
      </View>
    </FoldingCard>
  )
}

type BreakdownProps = {
  amount: number
  total: number
  method: 'card' | 'ach'
  fees: Required<FeeSettings>
  cost: Cost
}

function Breakdown({amount, total, method, fees: {serviceFee, achDiscount}, cost}: BreakdownProps) {
  const processingCost = cost ? (cost[method] ?? 0) / 100 : null
  return (
    <>
      {applies(serviceFee, amount) ? (
        <Row label="Service Fee:" icon="plus" value={formatDollars(shareOf(amount, serviceFee))} />
      ) : null}
      {method === 'ach' && applies(achDiscount, amount) ? (
        <Row label="ACH Discount:" icon="tag" value={`-${formatDollars(shareOf(amount, achDiscount))}`} />
      ) : null}
      <Row label="Customer Pays:" value={formatDollars(total)} />
      <Row label="Processing Cost:" value={processingCost === null ? 'unknown' : formatDollars(processingCost)} />
      <Row
        isMain
        label="School Receives:"
        value={processingCost === null ? 'unknown' : formatDollars(total - processingCost)}
      />
      <Text style={styles.note}>
        Note: If using Stripe's Invoicing/Billing features, Stripe may charge your school an extra{' '}
        <Text style={[styles.note, styles.bold]}>0.4%</Text> or <Text style={[styles.note, styles.bold]}>0.7%</Text>.
      </Text>
    </>
  )
}

type OptionProps = {text: string; icon: string; isSelected: boolean; onPress: () => void}

const Option = ({text, icon, isSelected, onPress}: OptionProps) => (
  <Touchable
    accessibilityRole="radio"
    aria-checked={isSelected}
    style={[styles.option, isSelected && styles.selected]}
    onPress={onPress}
  >
    <Icon set="FontAwesome5" name={icon} size={20} color={isSelected ? color : palette.cardTextMuted} />
    <Text style={[styles.optionText, isSelected && {color, fontWeight: 'bold'}]}>{text}</Text>
  </Touchable>
)

const Row = ({label, value, icon, isMain}: {label: string; value: string; icon?: string; isMain?: boolean}) => (
  <View style={[styles.row, isMain && styles.mainRow]}>
    {icon ? <Icon set="FontAwesome5" name={icon} size={12} color={palette.cardTextMuted} /> : null}
    <Text style={[styles.label, isMain && styles.mainText]}>{label}</Text>
    <Text style={[styles.value, isMain && styles.mainText]}>{value}</Text>
  </View>
)

const styles = StyleSheet.create({
  card: {marginHorizontal: 0, backgroundColor: palette.paleBackground, boxShadow: 'none'},
  question: {marginTop: 4, fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  options: {flexDirection: 'row', gap: 8},
  option: {
    flex: 1,
    alignItems: 'center',
    gap: 6,
    paddingVertical: 12,
    borderWidth: 2,
    borderColor: palette.border,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  selected: {borderColor: color, backgroundColor: '#F3F3FD'},
  optionText: {fontSize: 14, textAlign: 'center', color: palette.cardText},
  box: {gap: 10, padding: 14, borderRadius: 12, backgroundColor: 'white'},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  label: {flex: 1, fontSize: 15, color: palette.cardText},
  value: {fontSize: 15, fontWeight: '500', color: palette.cardTitle},
  mainRow: {marginHorizontal: -6, padding: 6, borderRadius: 8, backgroundColor: '#E6F6EC'},
  mainText: {fontWeight: 'bold', color: '#14632F'},
  note: {fontSize: 13, lineHeight: 19, fontStyle: 'italic', color: palette.cardTextMuted},
  bold: {fontWeight: 'bold'},
})
