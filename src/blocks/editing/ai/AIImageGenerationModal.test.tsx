import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {AIImageGenerationModal} from './AIImageGenerationModal'

jest.mock('#/data/backend', () => ({}))

type Reply = Awaited<ReturnType<typeof Database.aiGenerateImage>>

test('the reply to a cancelled request doesn’t affect the next one, and a failure keeps the prompt', async () => {
  const requests: {reply: (reply: Reply) => void; signal?: AbortSignal}[] = []
  const generate = jest
    .spyOn(Database, 'aiGenerateImage')
    .mockImplementation((_, __, signal) => new Promise(reply => void requests.push({reply, signal})))
  jest.spyOn(console, 'debug').mockImplementation()
  const alert = jest.spyOn(Util, 'alert').mockImplementation()
  const [onClose, onImageGenerated] = [jest.fn(), jest.fn()]
  await render(<AIImageGenerationModal visible onClose={onClose} onImageGenerated={onImageGenerated} />)
  const field = screen.getByLabelText('What the picture shows')
  const press = (text: string) => fireEvent.press(screen.getByText(text))

  await fireEvent.changeText(field, '  ')
  await press('Generate Image')
  await fireEvent.changeText(field, ' A barn ')
  await press('Generate Image')
  await press('Cancel Generation')
  expect(requests[0]?.signal?.aborted).toBe(true)
  await press('Generate Image')
  requests[0]?.reply({success: false, message: 'Too late'})
  await new Promise(process.nextTick)
  expect(screen.getByText('Creating your image...')).toBeTruthy()
  expect(screen.queryByText('Too late')).toBeNull()

  requests[1]?.reply({success: false})
  await waitFor(() =>
    expect(alert.mock.calls).toEqual([['Generation Failed', 'Failed to generate image. Please try again.']]),
  )
  await press('Generate Image')
  requests[2]?.reply({success: true, imageBase64: 'iVBO'})
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  expect(onImageGenerated).toHaveBeenCalledWith('data:image/png;base64,iVBO', 'A barn')
  expect(generate.mock.calls.map(([prompt, size]) => [prompt, size])).toEqual(Array(3).fill(['A barn', '1024x1024']))
})
