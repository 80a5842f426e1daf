import {fireEvent, render, screen} from '@testing-library/react-native'
import {FoldingCard} from './FoldingCard'
import {Text} from './Text'

test('a card unfolds by its title, or as its screen says', async () => {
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
