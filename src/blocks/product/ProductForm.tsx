import {useEffect, useEffectEvent, useMemo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {QuestionBlock} from '#/core/blocks'
import {iconIDs} from '#/core/icons'
import {invalidAmountText, isAmount} from '#/money/amounts'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {Dropdown} from '#/ui/Dropdown'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {NewerText} from '#/ui/NewerText'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {applyChange} from '../editing/editorProps'
import {EditableQuestion} from '../question/EditableQuestion'
import {
  editableQuestions,
  formFieldsOf,
  hasChanges,
  type InitialProduct,
  isSellable,
  type ProductFields,
  type SubmittedProduct,
  storableQuestions,
  subscriptionHelp,
  toggledCustomerPrice,
  toggledSubscription,
} from './editedProduct'
import {ProductPicture} from './ProductCard'

type Props = InitialProduct & {
  isNew?: boolean
  /** Values that another admin has saved meanwhile. */
  newer?: {price?: string; description?: string}
  /** Reports whether there are unsaved changes. */
  onChange?: (isChanged: boolean) => void
  /** The button shows that it is busy until the returned promise settles. */
  onSave?: (result: SubmittedProduct) => unknown
  onArchive?: () => void
  onCancel?: () => void
}

const intervals = (['day', 'week', 'month', 'year'] as const).map(value => ({value, text: value}))

/** Form for a new or existing product. Nothing is stored until the caller handles `onSave`. */
export function ProductForm({image, isNew = false, newer, onChange, onSave, onArchive, onCancel, ...initial}: Props) {
  const stored = formFieldsOf(initial)
  const [changes, setChanges] = useState<Partial<ProductFields>>({})
  const current = {...stored, ...changes}
  const set = (fields: Partial<ProductFields>) => setChanges(previous => ({...previous, ...fields}))

  const initialQuestions = useMemo(() => editableQuestions(initial.customQuestions), [initial.customQuestions])
  const [editedQuestions, setEditedQuestions] = useState<QuestionBlock[]>()
  const questions = editedQuestions ?? initialQuestions
  const [haveQuestionsChanged, setHaveQuestionsChanged] = useState(false)
  const setQuestions = (update: (questions: QuestionBlock[]) => QuestionBlock[]) =>
    setEditedQuestions(previous => update(previous ?? initialQuestions))
  const changeQuestions = (update: (questions: QuestionBlock[]) => QuestionBlock[]) => {
    setQuestions(update)
    setHaveQuestionsChanged(true)
  }

  const isChanged = haveQuestionsChanged || hasChanges(current, stored)
  const canSave = isChanged && isSellable(current)
  const reportChange = useEffectEvent((isUnsaved: boolean) => onChange?.(isUnsaved))
  useEffect(() => reportChange(isChanged), [isChanged])
  const {customerSetsPrice, subscriptionInterval} = current

  return (
    <View>
      <View style={styles.head}>
        <ProductPicture image={image} shippable={current.shippable} />
        <View style={styles.fields}>
          <InputBox
            value={current.name}
            placeholder="Title"
            autoCapitalize="words"
            flexibleWidth
            isInvalid={isChanged && current.name === ''}
            onChangeText={name => set({name})}
          />
          <NewerText text={newer?.price} />
          <View style={styles.price}>
            <Text style={styles.dollar}>$</Text>
            <InputBox
              value={current.price}
              placeholder="Price"
              keyboardType="decimal-pad"
              flexibleWidth
              editable={!customerSetsPrice}
              isInvalid={isChanged && !isAmount(current.price) && !customerSetsPrice}
              style={styles.field}
              onChangeText={price => set({price})}
            />
          </View>
          {current.price === '' || isAmount(current.price) || customerSetsPrice ? null : (
            <Text style={styles.mistake}>{invalidAmountText}</Text>
          )}
        </View>
      </View>
      <InputBox
        value={current.description}
        newer={newer?.description}
        placeholder="Description"
        multiline
        minHeight={70}
        flexibleWidth
        onChangeText={description => set({description})}
      />

      <View style={styles.section}>
        <Checkbox
          text="Require address for shipping"
          checked={current.shippable}
          onChange={shippable => set({shippable})}
        />
        <Checkbox
          text="Let customers specify quantity"
          checked={current.adjustableQuantity}
          onChange={adjustableQuantity => set({adjustableQuantity})}
        />
        <Checkbox
          text="Let customers pick their price"
          checked={customerSetsPrice}
          onChange={() => set(toggledCustomerPrice(current))}
        />
        <Checkbox
          text="This is a subscription"
          checked={Boolean(subscriptionInterval)}
          onChange={() => set(toggledSubscription(current))}
        />
      </View>

      {subscriptionInterval ? (
        <View style={styles.section}>
          <Text style={styles.heading}>Subscription Details</Text>
          <View style={styles.interval}>
            <Text>Bill the customer every</Text>
            <View style={styles.intervals}>
              <Dropdown
                flexibleWidth
                placeholder="Bill the customer every"
                value={subscriptionInterval}
                items={intervals}
                onSelect={interval => set({subscriptionInterval: interval})}
              />
            </View>
          </View>
          <HelpText text={subscriptionHelp(current, initial)} />
        </View>
      ) : null}
      {customerSetsPrice ? (
        <HelpText
          noteStyle
          text="Customers will be able to enter any amount they want to pay (e.g. for a donation). You can suggest an amount in the product description."
        />
      ) : null}

      <View style={styles.section}>
        {questions.length > 0 ? <Text style={styles.heading}>Questions to Ask Customer</Text> : null}
        {questions.map(question => (
          <EditableQuestion
            key={question.id}
            question={question}
            onChange={change =>
              changeQuestions(all => all.map(each => (each.id === question.id ? applyChange(each, change) : each)))
            }
            onRemove={() => changeQuestions(all => all.filter(each => each.id !== question.id))}
          />
        ))}
        <Button
          text={questions.length > 0 ? 'Add Question' : 'Ask the Customer Questions'}
          icon={iconIDs['plus-circle-outline']}
          small
          color="#eee"
          style={styles.addQuestion}
          onPress={() =>
            // A new question is empty, so it isn't a change yet.
            setQuestions(all => [
              ...all,
              {type: 'form_question', id: String(Date.now()), question: '', inputType: 'text', isRequired: true},
            ])
          }
        />
      </View>

      <View style={styles.buttons}>
        {isNew ? null : (
          <Button flat flexibleWidth noMargin text="Delete" color={Glob.get('dangerRed')} outline onPress={onArchive} />
        )}
        <Button
          flat
          flexibleWidth
          text="Cancel"
          color={Glob.get('primaryColor')}
          outline
          style={{flex: canSave ? 1 : 2}}
          onPress={onCancel}
        />
        <Button
          flat
          flexibleWidth
          text="Save"
          color={Glob.get('primaryColor')}
          isIncomplete={!canSave}
          style={{flex: canSave ? 2 : 1}}
          onPress={() =>
            onSave?.({
              ...current,
              customQuestions: storableQuestions(questions),
              isNew,
              productID: initial.productID,
              // Only for analytics. True for a new product, too.
              isEditing: true,
            })
          }
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  head: {flexDirection: 'row', gap: 12},
  fields: {flex: 1},
  field: {flex: 1},
  price: {flexDirection: 'row', alignItems: 'center', gap: 6},
  dollar: {marginTop: 8, fontSize: 18, fontWeight: 'bold'},
  mistake: {marginTop: 6, fontSize: 14, color: palette.red},
  section: {marginTop: 16},
  heading: {fontSize: 16, fontWeight: 'bold'},
  interval: {flexDirection: 'row', alignItems: 'center', gap: 10},
  intervals: {flex: 1, maxWidth: 120},
  addQuestion: {width: '100%', borderRadius: 10},
  buttons: {flexDirection: 'row', gap: 8, marginTop: 20},
})
