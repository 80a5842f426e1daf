import getVideoId from 'get-video-id'
import {splitIntoURLsAndWords} from './textParser'

/** Finds the video service and the video's id in a URL or embed code. Each is undefined if it isn't found. */
export function videoOf(url = '') {
  try {
    const {service, id} = getVideoId(url)
    return {
      service,
      // Remove punctuation that follows the URL in a sentence.
      id: id?.match(/^[\w-]+/)?.[0],
      /** Key of an unlisted Vimeo video, which can't be played without it. */
      key: url.match(/vimeo\.com\/(?:\w+\/)?\d+(?:\/|\?(?:.*&)?h=)([\da-f]+)/)?.[1],
    }
  } catch {
    // The library throws for some incomplete URLs.
    return {}
  }
}

/** URLs of the first three YouTube and Vimeo videos in a text. */
export const videosIn = (text?: string | null) =>
  splitIntoURLsAndWords(text)
    .filter(piece => {
      const {service, id} = videoOf(piece)
      return id && (service === 'youtube' || service === 'vimeo')
    })
    .slice(0, 3)
