import {NavigationContext} from '@react-navigation/native'
import {fireEvent, render, screen} from '@testing-library/react-native'
import type {ContextType} from 'react'
import {InputBox} from './InputBox'

jest.mock('#/data/backend', () => ({}))

test('a typed colour code has no effect until it is complete', async () => {
  const onChangeText = jest.fn()
  await render(<InputBox header="Bar" colorPicker value="#112233" onChangeText={onChangeText} />)
  await fireEvent.press(screen.getByRole('button', {name: 'Bar: #112233'}))
  for (const text of ['#2', '#24', '#2452', '#24523', '#24523f', 'nonsense']) {
    await fireEvent.changeText(screen.getByLabelText('Bar'), text)
    expect(screen.getByLabelText('Bar').props.value).toBe(text)
  }
  expect(onChangeText.mock.calls).toEqual([['#24523f']])
})

test('the button "Browse for link" is hidden if there is no screen to navigate from', async () => {
  const push = jest.fn()
  const options = {show: true, originalURL: 'https://search.example.org', onPickURL: jest.fn()}
  await render(<InputBox value="" browseForLinkOptions={options} />)
  expect(screen.queryByText('Browse for link')).toBeNull()

  await screen.rerender(
    <NavigationContext value={{push} as unknown as ContextType<typeof NavigationContext>}>
      <InputBox value="" browseForLinkOptions={options} />
    </NavigationContext>,
  )
  await fireEvent.press(screen.getByText('Browse for link'))
  const {originalURL: url, onPickURL} = options
  expect(push).toHaveBeenCalledWith('webNav', {title: 'Browse for Link', url, onPickURL})
})

test('the space that phones add after a suggested e-mail address is removed', async () => {
  const onChangeText = jest.fn()
  await render(<InputBox header="Email" keyboardType="email-address" value="" onChangeText={onChangeText} />)
  await fireEvent.changeText(screen.getByLabelText('Email'), 'nora@example.org ')
  expect(onChangeText).toHaveBeenCalledWith('nora@example.org')
})
