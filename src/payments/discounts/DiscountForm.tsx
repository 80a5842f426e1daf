import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TitledSheet} from '../TitledSheet'
import {type DiscountFields, errorsOf, type FieldErrors} from './discounts'

type Props = {
  /** Stored by the screen, so that closing the sheet doesn't discard the input. */
  fields: DiscountFields
  onChange: (fields: DiscountFields) => void
  isCreating: boolean
  onCreate: () => void
  onClose: () => void
}

const types = [
  {value: 'percent' as const, text: 'Percentage (%)'},
  {value: 'amount' as const, text: 'Fixed Amount ($)'},
]
const durations = [
  {value: 'once' as const, text: 'One-time'},
  {value: 'forever' as const, text: 'Forever (for subscriptions, like tuition)'},
]

export function DiscountForm({fields, onChange, isCreating, onCreate, onClose}: Props) {
  const [errors, setErrors] = useState<FieldErrors>({})
  const paddingBottom = 10 + useBottomInset()
  const set = (changes: Partial<DiscountFields>) => onChange({...fields, ...changes})
  const onChangeText = (field: 'name' | 'value') => (text: string) => {
    set({[field]: text})
    setErrors({...errors, [field]: undefined})
  }
  const create = () => {
    const nextErrors = errorsOf(fields)
    setErrors(nextErrors)
    if (!nextErrors.name && !nextErrors.value) onCreate()
  }
  const isPercent = fields.type === 'percent'

  return (
    <TitledSheet
      title="Create New Discount"
      onClose={onClose}
      footer={
        <View style={[styles.footer, {paddingBottom}]}>
          <Button
            text="Cancel"
            color={palette.cardText}
            outline
            style={styles.cancel}
            textStyle={styles.buttonText}
            onPress={onClose}
          />
          <Button
            text="Create Discount"
            busyText="Creating..."
            isBusy={isCreating}
            style={[styles.create, isCreating && styles.creating]}
            textStyle={styles.buttonText}
            onPress={create}
          />
        </View>
      }
    >
      <View style={styles.fields}>
        <InputBox
          flexibleWidth
          header="Discount Name"
          placeholder="e.g., Staff Discount, Early Application Discount"
          value={fields.name}
          isInvalid={Boolean(errors.name)}
          onChangeText={onChangeText('name')}
        />
        <ErrorText text={errors.name} />
        <Dropdown
          flexibleWidth
          header="Discount Type"
          items={types}
          value={fields.type}
          onSelect={type => set({type})}
        />
        <InputBox
          flexibleWidth
          header={isPercent ? 'Percentage (%)' : 'Amount ($)'}
          placeholder={isPercent ? 'e.g., 10' : 'e.g., 25.00'}
          keyboardType="decimal-pad"
          value={fields.value}
          isInvalid={Boolean(errors.value)}
          onChangeText={onChangeText('value')}
        />
        <ErrorText text={errors.value} />
        <Dropdown
          flexibleWidth
          header="Duration"
          items={durations}
          value={fields.duration}
          onSelect={duration => set({duration})}
        />
        <InputBox
          flexibleWidth
          multiline
          minHeight={100}
          header="Description (Optional)"
          placeholder="Add details about this discount"
          value={fields.description}
          onChangeText={description => set({description})}
        />
      </View>
    </TitledSheet>
  )
}

const ErrorText = ({text}: {text?: string}) =>
  text ? (
    <Text role="alert" style={styles.error}>
      {text}
    </Text>
  ) : null

const styles = StyleSheet.create({
  fields: {paddingHorizontal: 20},
  error: {marginTop: 4, fontSize: 14, color: palette.red},
  footer: {
    flexDirection: 'row',
    gap: 12,
    paddingTop: 10,
    paddingHorizontal: 20,
    borderTopWidth: 1,
    borderTopColor: palette.border,
  },
  cancel: {flex: 1, width: 'auto', margin: 0, borderRadius: 12},
  create: {flex: 2, width: 'auto', margin: 0, borderRadius: 12},
  creating: {opacity: 0.6},
  buttonText: {fontSize: 17, fontWeight: '600'},
})
