import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {upload, waitForUpload} from './uploads'

jest.mock('#/services/Firebase', () => ({Firebase: {uploadMedia: jest.fn()}}))

const halfAMinute = 30_000

test('a stuck upload can be cancelled and started again, and a slow one continues', async () => {
  jest.useFakeTimers()
  const alert = jest.spyOn(Util, 'alert').mockImplementation()
  let reportProgress: (percent: number) => void = () => {}
  jest.mocked(Firebase.uploadMedia).mockImplementation((_, {onProgressUpdate = reportProgress} = {}) => {
    reportProgress = onProgressUpdate
    return new Promise(() => {})
  })
  upload('film.mp4', {noun: 'file'})
  for (let step = 0; step < 4; step++) {
    await jest.advanceTimersByTimeAsync(halfAMinute - 1)
    reportProgress(0)
  }
  expect(alert).not.toHaveBeenCalled()

  await jest.advanceTimersByTimeAsync(halfAMinute)
  expect(alert).toHaveBeenCalledTimes(1)
  const [cancel, keepTrying] = alert.mock.calls[0]?.[2] ?? []
  keepTrying?.onPress?.()
  // The user is asked again only after a whole minute.
  await jest.advanceTimersByTimeAsync(halfAMinute)
  expect(alert).toHaveBeenCalledTimes(1)
  await jest.advanceTimersByTimeAsync(halfAMinute)
  expect(alert).toHaveBeenCalledTimes(2)
  alert.mock.calls[1]?.[2]?.[0]?.onPress?.()
  expect(cancel?.text).toBe('Go On Without It')
  expect(await waitForUpload('film.mp4')).toBeNull()

  // The user changes their mind and uploads the file again. This fails, so they discard it, but then try once more.
  jest.mocked(Firebase.uploadMedia).mockRejectedValueOnce(new Error('No connection'))
  upload('film.mp4')
  const discarded = waitForUpload('film.mp4')
  await jest.advanceTimersByTimeAsync(0)
  alert.mock.calls[2]?.[2]?.[0]?.onPress?.()
  expect(await discarded).toBeNull()

  jest.mocked(Firebase.uploadMedia).mockResolvedValue('https://example.org/film.mp4')
  upload('film.mp4')
  expect(await waitForUpload('film.mp4')).toBe('https://example.org/film.mp4')
  jest.useRealTimers()
})
