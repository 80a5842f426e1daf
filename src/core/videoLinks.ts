import getVideoId from 'get-video-id'
import {detectUrls} from './textParser'

/** Which service an address or embed code belongs to, and which video of it; either may be unknown. */
export function videoOf(address = '') {
  try {
    const {service, id} = getVideoId(address)
    return {
      service,
      // What follows it in a sentence is no part of the id.
      id: id?.match(/^[\w-]+/)?.[0],
      /** Opens a Vimeo video that only people with its link may see. */
      key: address.match(/vimeo\.com\/(?:\w+\/)?\d+(?:\/|\?(?:.*&)?h=)([\da-f]+)/)?.[1],
    }
  } catch {
    // Some half addresses are too much for it.
    return {}
  }
}

/** The addresses of the first three YouTube and Vimeo videos in a text. Naming a service is no video yet. */
export const videosIn = (text?: string | null) =>
  detectUrls(text)
    .filter(piece => {
      const {service, id} = videoOf(piece)
      return id && (service === 'youtube' || service === 'vimeo')
    })
    .slice(0, 3)
