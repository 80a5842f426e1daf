import {use, useCallback, useMemo, useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import type {Answer} from '#/core/blocks'
import {dayAnswer, isAnswerMissing, withPrefills} from '#/core/formAnswers'
import {iconIDs} from '#/core/icons'
import type {Product} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {appColorOnWhite} from '#/ui/appColors'
import {Icon} from '#/ui/icons/Icon'
import {blackOrWhiteOn} from '#/ui/readable'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useNavigation} from '#/ui/useNavigation'
import {useToday} from '#/ui/useToday'
import {AnswerableQuestion} from '../question/AnswerableQuestion'
import {keepValidAnswers, questionsOf} from './products'
import {ShopContext} from './ShopProvider'

type Props = {
  product: Product
  /** Reloads the product, since its seller may have changed it. */
  onReload: () => void
}

/** Asks the seller's questions, then opens the payment page. */
export function Checkout({product, onReload}: Props) {
  const navigation = useNavigation()
  const {answersByProduct, saveAnswers, openPaymentPage} = use(ShopContext)
  const [isStarting, setIsStarting] = useState(false)
  const questions = useMemo(() => questionsOf(product), [product])
  const enteredAnswers = useMemo(
    () => keepValidAnswers(questions, answersByProduct[product.id]),
    [questions, answersByProduct, product.id],
  )
  const today = dayAnswer(useToday())
  const answers = withPrefills(enteredAnswers ?? {}, enteredAnswers ? questions : [], {today})
  const isIncomplete = Boolean(enteredAnswers) && isAnswerMissing(questions, answers)
  const onAnswer = useCallback(
    (id: string, value: Answer) => saveAnswers(product.id, {[id]: value}),
    [saveAnswers, product.id],
  )

  const checkOut = async () => {
    // The first tap only shows the questions.
    if (questions.length > 0 && !enteredAnswers) return saveAnswers(product.id, {})
    setIsStarting(true)
    // Sorted like the questions, so that the seller can compare the answers of several buyers.
    const orderedAnswers = Object.fromEntries(
      questions.flatMap(({id = ''}) => (answers[id] ? [[id, answers[id]]] : [])),
    )
    const session = await save(Database.stripeConnectedAccountCreateCheckoutSession(product.id, orderedAnswers), {
      errorMessage: "We couldn't open the page to pay on. Please try again.",
    })
    onReload()
    setIsStarting(false)
    // The buyer may have opened another screen meanwhile, which the payment page would cover.
    if (session && navigation.isFocused()) openPaymentPage(session.checkoutSessionURL)
  }

  // The app's colour. The build's is only the default.
  const backgroundColor = appColorOnWhite(Glob.get('primaryColor'))
  const color = blackOrWhiteOn(backgroundColor)
  return (
    <>
      {enteredAnswers
        ? questions.map(question => (
            <AnswerableQuestion
              key={question.id}
              question={question}
              value={answers[question.id ?? '']}
              onAnswer={onAnswer}
            />
          ))
        : null}
      {isStarting ? (
        <ActivityIndicator size="large" accessibilityLabel="Loading" style={styles.spinner} />
      ) : (
        <Touchable
          style={[styles.button, {backgroundColor}, isIncomplete && {opacity: 0.3}]}
          disabled={isIncomplete}
          onPress={() => void checkOut()}
        >
          <Text style={[styles.text, {color}]}>Checkout</Text>
          <Icon icon={iconIDs['chevron-right']} size={18} color={color} />
        </Touchable>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  spinner: {alignSelf: 'flex-end', marginTop: 12},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-end',
    gap: 4,
    marginTop: 12,
    paddingVertical: 8,
    paddingLeft: 18,
    paddingRight: 12,
    borderRadius: 30,
  },
  text: {fontSize: 18, fontWeight: '600'},
})
