import {use, useCallback, useMemo, useState} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import type {Answer} from '#/core/blocks'
import {dayAnswer, misses, withPrefills} from '#/core/formAnswers'
import {icons} from '#/core/icons'
import type {Product} from '#/core/paymentRecords'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {accentColor} from '#/ui/accentColor'
import {Icon} from '#/ui/icons/Icon'
import {readableOn} from '#/ui/readable'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useToday} from '#/ui/useToday'
import {AnswerableQuestion} from '../question/AnswerableQuestion'
import {questionsOf, stillTaken} from './products'
import {ShopContext} from './Shop'

type Props = {
  product: Product
  /** Reloads the product, since its seller may have changed it. */
  readAgain: () => void
}

/** Asks the seller's questions, then opens the payment page. */
export function Checkout({product, readAgain}: Props) {
  const {orders, order, pay} = use(ShopContext)
  const [isStarting, setIsStarting] = useState(false)
  const questions = useMemo(() => questionsOf(product), [product])
  const given = useMemo(() => stillTaken(questions, orders[product.id]), [questions, orders, product.id])
  const today = dayAnswer(useToday())
  const answers = withPrefills(given ?? {}, given ? questions : [], {today})
  const isWaiting = Boolean(given) && misses(questions, answers)
  const answer = useCallback((id: string, value: Answer) => order(product.id, {[id]: value}), [order, product.id])

  const checkOut = async () => {
    if (questions.length > 0 && !given) return order(product.id, {})
    setIsStarting(true)
    // Sent in the order of the questions, so that the seller can compare orders.
    const inOrder = Object.fromEntries(questions.flatMap(({id = ''}) => (answers[id] ? [[id, answers[id]]] : [])))
    const session = await save(Database.stripeConnectedAccountCreateCheckoutSession(product.id, inOrder), {
      sentence: "We couldn't open the page to pay on. Please try again.",
    })
    readAgain()
    setIsStarting(false)
    if (session) pay(session.checkoutSessionURL)
  }

  const backgroundColor = accentColor(Glob.get('primaryColor'))
  const color = readableOn(backgroundColor)
  return (
    <>
      {given
        ? questions.map(question => (
            <AnswerableQuestion
              key={question.id}
              question={question}
              value={answers[question.id ?? '']}
              answer={answer}
            />
          ))
        : null}
      {isStarting ? (
        <ActivityIndicator size="large" accessibilityLabel="Loading" style={styles.spinner} />
      ) : (
        <Touchable
          style={[styles.button, {backgroundColor}, isWaiting && {opacity: 0.3}]}
          disabled={isWaiting}
          onPress={() => void checkOut()}
        >
          <Text style={[styles.text, {color}]}>Checkout</Text>
          <Icon icon={icons['chevron-right']} size={18} color={color} />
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
