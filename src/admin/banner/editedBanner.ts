import {textBlockOf} from '#/blocks/bannerText'
import type {EditedBanner} from '#/blocks/EditableBanner'
import type {Banner} from '#/core/records'
import {build} from '#build/build'
import {backgroundOf, translucent} from './bannerColors'

/** A stored banner, completed with the fields that older banners lack. */
export function editedBanner(stored: Banner): EditedBanner {
  const banner = {...stored, backgroundColor: stored.backgroundColor ?? backgroundOf(stored.type ?? '')}
  const textItem = textBlockOf(banner)
  return {
    ...banner,
    text: textItem.text ?? '',
    textItem,
    buttonItem: stored.buttonItem ?? {type: 'button_web', title: 'Open Link', url: ''},
  }
}

const white = {color: 'white', fontStyle: 'normal', fontWeight: 'normal', textAlign: 'center'} as const

const underReview =
  'Your mobile app is currently being submitted to the Google Play Store and Apple App Store for review, so administrative superpowers are temporarily turned off to ensure that the approval process goes smoothly. Sorry for the inconvenience! Feel free to email us with questions 🙂'
const example = 'Example banner message'

/** Ready-made banners that the platform's staff can put into any app. */
export const staffBanners: Record<string, EditedBanner> = {
  'App Submission Banner': {
    active: 'yes',
    type: 'translucent',
    backgroundColor: translucent,
    text: underReview,
    textItem: {type: 'text', text: underReview, fontSizeMultiplier: 0.64, style: white},
    showButton: true,
    buttonItem: {
      type: 'button_email',
      title: build.supportEmail,
      email: build.supportEmail,
      url: '',
      color: 'white',
      flat: true,
    },
  },
  'Reset Banner': {
    active: 'no',
    type: 'translucent',
    backgroundColor: translucent,
    text: example,
    textItem: {type: 'text', text: example, style: white},
    showButton: false,
    buttonItem: {type: 'button_web', title: 'Open Link', url: '', color: 'white'},
  },
}
