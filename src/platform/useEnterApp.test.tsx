import {NavigationContext} from '@react-navigation/native'
import {act, renderHook} from '@testing-library/react-native'
import type {ContextType} from 'react'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {useEnterApp} from './useEnterApp'

/** Pending database reads, which the test answers. */
const mockReads: {path: string; answer: (value: unknown) => void; refuse: (error: Error) => void}[] = []
const mockAlert = jest.fn()
jest.mock('#/device/alert', () => ({showAlert: (...words: string[]) => mockAlert(...words)}))
jest.mock('#/data/records', () => ({
  ...jest.requireActual('#/data/records'),
  read: (path: string) => new Promise((answer, refuse) => mockReads.push({path, answer, refuse})),
}))

test('only the first tapped app opens, and only if the user is still on the screen when it has loaded', async () => {
  const navigation = {push: jest.fn(), isFocused: jest.fn(() => true)}
  const {result} = await renderHook(() => useEnterApp('push', 'Nora Whitfield'), {
    wrapper: ({children}) => (
      <NavigationContext value={navigation as unknown as ContextType<typeof NavigationContext>}>
        {children}
      </NavigationContext>
    ),
  })
  const tap = (key: string) => act(async () => void result.current.open({key}))
  const currentApp = () => [School.getDatabaseAppID(), Rex.getConfig()?.names?.full]
  School.setDatabaseAppID('school')
  Rex.setConfig({names: {full: 'School'}})

  await tap('club')
  await tap('village')
  expect(mockReads.map(({path}) => path)).toEqual(['/apps/club/content/globalConfig'])
  await act(async () => mockReads.pop()?.refuse(new Error()))
  expect(mockAlert).toHaveBeenCalledTimes(1)

  await tap('club')
  navigation.isFocused.mockReturnValue(false)
  await act(async () => mockReads.pop()?.answer({names: {full: 'Club'}}))
  expect(navigation.push).not.toHaveBeenCalled()

  navigation.isFocused.mockReturnValue(true)
  await tap('club')
  expect(currentApp()).toEqual(['school', 'School'])
  await act(async () => mockReads.pop()?.answer({names: {full: 'Club'}}))
  expect(currentApp()).toEqual(['club', 'Club'])
  expect(navigation.push.mock.calls).toEqual([['welcome', {fullName: 'Nora Whitfield'}]])
})
