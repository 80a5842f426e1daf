import {getSessionMemory, setSessionMemory} from './session'

test('session values expire', () => {
  jest.useFakeTimers()
  expect(getSessionMemory('newAppType')).toBeNull()

  setSessionMemory('covid19FormStatus', 'passed', 5)
  setSessionMemory('newAppType', 'school', 0)
  jest.advanceTimersByTime(5000)
  expect(getSessionMemory('covid19FormStatus')).toBe('passed')
  jest.advanceTimersByTime(1)
  expect(getSessionMemory('covid19FormStatus')).toBeNull()
  expect(getSessionMemory('newAppType')).toBe('school')

  setSessionMemory('covid19FormStatus', 'failed')
  jest.advanceTimersByTime(1e9)
  expect(getSessionMemory('covid19FormStatus')).toBe('failed')
  jest.useRealTimers()
})
