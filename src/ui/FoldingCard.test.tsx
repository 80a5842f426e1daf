import {fireEvent, render, screen} from '@testing-library/react-native'
import {FoldingCard} from './FoldingCard'
import {Text} from './Text'

test('a tap on the title opens the card, unless the screen controls it with `isOpen`', async () => {
  const onToggle = jest.fn()
  const card = (isOpen?: boolean) => (
    <FoldingCard title="Settings" isOpen={isOpen} onToggle={onToggle}>
      <Text>Rows</Text>
    </FoldingCard>
  )
  const {rerender} = await render(card())
  expect(screen.queryByText('Rows')).toBeNull()
  await fireEvent.press(screen.getByText('Settings'))
  screen.getByText('Rows')
  expect(onToggle).toHaveBeenLastCalledWith(true)

  await rerender(card(false))
  await fireEvent.press(screen.getByText('Settings'))
  expect(screen.queryByText('Rows')).toBeNull()
  expect(onToggle).toHaveBeenLastCalledWith(true)
})
