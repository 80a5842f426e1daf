import {act, fireEvent, render, screen} from '@testing-library/react-native'
import type {VantiloFees as Fees} from '#/core/paymentRequests'
import {Database} from '#/services/Database'
import {VantiloFees} from './VantiloFees'

jest.mock('#/data/backend', () => ({}))

test('typed fees survive changes of other payment settings, but not newer fees', async () => {
  const subscribe = jest.spyOn(Database, 'subscribeToCommerce').mockReturnValue(() => {})
  const update = jest.spyOn(Database, 'stripeConnectedAccountUpdateVantiloFees').mockResolvedValue({success: true})
  await render(<VantiloFees />)
  const deliver = (vantiloFees: Fees, accountID: string) =>
    act(async () => Object(subscribe.mock.lastCall)[0]({config: {vantiloFees, stripeConnect: {accountID}}}))

  await deliver({overallPercent: 0.01}, 'acct_1')
  await fireEvent.changeText(screen.getByLabelText('Vantilo Fee: Overall Percent'), '1.5')
  await deliver({overallPercent: 0.01}, 'acct_2')
  await fireEvent.press(screen.getByText('Save'))
  expect(update).toHaveBeenLastCalledWith({overallPercent: 0.015})

  await deliver({overallPercent: 0.02}, 'acct_2')
  await fireEvent.press(screen.getByText('Save'))
  expect(update).toHaveBeenLastCalledWith({overallPercent: 0.02})
})
