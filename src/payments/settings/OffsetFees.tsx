import {StyleSheet, View} from 'react-native'
import {invalidAmountText} from '#/money/amounts'
import {Glob} from '#/services/Glob'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {OnOff} from '#/ui/SegmentedControl'
import {Text} from '#/ui/Text'
import {TextInput} from '#/ui/TextInput'
import {CardTitle} from '#/ui/TitledCard'
import type {FeeSettings} from '../fees'
import {type FeeForm, isThreshold, isValidPercentInput} from './feeForm'

type Props = {form: FeeForm; onChange: (changes: Partial<FeeForm>) => void}

const color = Glob.get('vantiloColor')

/** Form for the service fee and the ACH discount of payers. */
export const OffsetFees = ({form, onChange}: Props) => (
  <>
    <CardTitle title="Offset Your Fees" icon={<Icon set="FontAwesome5" name="percentage" size={20} color={color} />} />
    <Text style={styles.text}>
      Cover your payment processing costs by adding a small service fee to all payments and/or offering a discount for
      ACH bank transfers to incentivize lower-fee payments. Note that these fees/discounts only apply to billing &
      invoices, not to self-checkout.
    </Text>
    <FeeOrDiscount
      name="serviceFee"
      title="Add Service Fee"
      icon="percentage"
      percentLabel="Fee Percentage:"
      explanation="Add a service fee to cover processing costs. This will be clearly shown to customers as a separate charge."
      form={form}
      onChange={onChange}
    />
    <FeeOrDiscount
      name="achDiscount"
      title="Give ACH Discount"
      icon="university"
      percentLabel="Discount Percentage:"
      explanation="Offer a discount to customers who pay using bank transfers (ACH) instead of credit cards."
      form={form}
      onChange={onChange}
    />
  </>
)

type FeeOrDiscountProps = Props & {
  name: keyof FeeSettings
  title: string
  icon: string
  percentLabel: string
  explanation: string
}

function FeeOrDiscount({form, onChange, name, title, icon, percentLabel, explanation}: FeeOrDiscountProps) {
  const isOn = form[`${name}Enabled`]
  const threshold = form[`${name}Threshold`]
  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <Icon set="FontAwesome5" name={icon} size={16} color={color} />
        <Text style={styles.title}>{title}</Text>
      </View>
      <View style={styles.row}>
        <OnOff
          label={title}
          color={color}
          isOn={isOn}
          onChange={isEnabled => onChange({[`${name}Enabled`]: isEnabled})}
        />
      </View>
      {isOn ? (
        <>
          <Field
            label={percentLabel}
            placeholder="0.0"
            maxLength={4}
            suffix="%"
            value={form[`${name}Percent`]}
            onChangeText={text => {
              if (isValidPercentInput(text)) onChange({[`${name}Percent`]: text})
            }}
          />
          <Field
            label="Only apply to charges above:"
            placeholder="0.00"
            prefix="$"
            value={threshold}
            onChangeText={text => onChange({[`${name}Threshold`]: text})}
          />
          {isThreshold(threshold) ? null : <Text style={styles.error}>{invalidAmountText}</Text>}
          <Text style={styles.explanation}>{explanation}</Text>
        </>
      ) : null}
    </View>
  )
}

type FieldProps = {
  label: string
  placeholder: string
  maxLength?: number
  prefix?: string
  suffix?: string
  value: string
  onChangeText: (text: string) => void
}

const Field = ({label, prefix, suffix, ...field}: FieldProps) => (
  <View style={styles.row}>
    <Text style={styles.label}>{label}</Text>
    {prefix ? <Text style={styles.unit}>{prefix}</Text> : null}
    <TextInput {...field} accessibilityLabel={label} keyboardType="decimal-pad" style={styles.field} />
    {suffix ? <Text style={styles.unit}>{suffix}</Text> : null}
  </View>
)

const styles = StyleSheet.create({
  text: {fontSize: 14, lineHeight: 20, color: palette.cardText},
  block: {gap: 12, padding: 14, borderRadius: 12, backgroundColor: palette.paleBackground},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  label: {flex: 1, fontSize: 15, color: palette.cardText},
  unit: {fontSize: 16, color: palette.cardText},
  field: {
    width: 80,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: palette.borderStrong,
    borderRadius: 8,
    backgroundColor: 'white',
    fontSize: 16,
    textAlign: 'right',
  },
  error: {fontSize: 13, color: '#C53030'},
  explanation: {fontSize: 13, lineHeight: 19, fontStyle: 'italic', color: palette.cardTextMuted},
})
