import type {ImageSourcePropType} from 'react-native'
import bloomzLogoB from '#resources/icons/bloomz-logo-b.png'
import brevant from '#resources/icons/brevant.png'
import brightwheelLogoCircle from '#resources/icons/brightwheel-logo-circle.png'
import classdojoLogoCharacter from '#resources/icons/classdojo-logo-character.png'
import starTicket from '#resources/icons/fallowmere_sapa.png'
import fallowmereStudentAssembly from '#resources/icons/fallowmere_student_assembly.png'
import flocknote from '#resources/icons/flocknote.png'
import foot from '#resources/icons/foot.png'
import laserHairRemoval from '#resources/icons/laserHairRemoval.png'
import montessoriCompassLogoCircle from '#resources/icons/montessori-compass-logo-circle.png'
import pbisRewardsLogo from '#resources/icons/pbisRewardsLogo.png'
import powerschoolLogoP from '#resources/icons/powerschool-logo-p.png'
import procareLogoCircles from '#resources/icons/procare-logo-circles.png'
import quickbooks from '#resources/icons/quickbooks.png'
import schoolcuesLogoCircle from '#resources/icons/schoolcues-logo-circle.png'
import schoologyLogoS from '#resources/icons/schoology-logo-s.png'
import socialMedia from '#resources/icons/social_media.png'
import tuioPayLogo from '#resources/icons/tuio-pay-logo.png'
import vantiloLogoSmile from '#resources/icons/vantilo-logo-smile.png'
import wrenfieldLogoCircle from '#resources/icons/wrenfield-logo-circle.png'

/** An icon that is an image. It is tinted in the requested colour, unless it keeps its own colours. */
export type PictureIcon = {
  /** The id that is stored where the icon is used. */
  uuid: string
  /** The name that the picker's search finds. */
  iconName: string
  image: ImageSourcePropType
  doNotTint?: true
  hiddenInPicker?: true
}

/** In the picker's order. */
export const pictureIcons: readonly PictureIcon[] = [
  {uuid: 'social_media', iconName: 'social-media', image: socialMedia},
  {uuid: 'flocknote', iconName: 'flocknote-sheep', image: flocknote},
  {uuid: 'foot', iconName: 'foot', image: foot},
  {uuid: 'laserHairRemoval', iconName: 'laserHairRemoval', image: laserHairRemoval},
  {
    uuid: 'montessori-compass-logo-circle',
    iconName: 'montessori-compass-logo',
    image: montessoriCompassLogoCircle,
    doNotTint: true,
  },
  {uuid: 'vantilo-logo-smile', iconName: 'vantilo-logo-smile', image: vantiloLogoSmile, doNotTint: true},
  {uuid: 'powerschool-logo-p', iconName: 'powerschool-logo-p', image: powerschoolLogoP, doNotTint: true},
  {uuid: 'procare-logo-circles', iconName: 'procare-logo', image: procareLogoCircles, doNotTint: true},
  {uuid: 'schoolcues-logo-circle', iconName: 'schoolcues-logo', image: schoolcuesLogoCircle, doNotTint: true},
  {uuid: 'schoology-logo-s', iconName: 'schoology-logo', image: schoologyLogoS, doNotTint: true},
  {uuid: 'brevant', iconName: 'brevant', image: brevant},
  {uuid: 'tuio-pay-logo', iconName: 'tuio-pay-logo', image: tuioPayLogo, doNotTint: true},
  {uuid: 'wrenfield-logo-circle', iconName: 'wf-wrenfield-logo-circle', image: wrenfieldLogoCircle, doNotTint: true},
  {uuid: 'quickbooks', iconName: 'intuit-quickbooks', image: quickbooks, doNotTint: true},
  {uuid: 'bloomz-logo-b', iconName: 'bloomz-logo', image: bloomzLogoB, doNotTint: true},
  {uuid: 'classdojo-logo-character', iconName: 'classdojo-logo', image: classdojoLogoCharacter, doNotTint: true},
  {uuid: 'brightwheel-logo-circle', iconName: 'brightwheel-logo', image: brightwheelLogoCircle, doNotTint: true},
  {uuid: 'fallowmere_sapa', iconName: 'fallowmere-sapa', image: starTicket, hiddenInPicker: true},
  {
    uuid: 'fallowmere_student_assembly',
    iconName: 'fallowmere-student-assembly',
    image: fallowmereStudentAssembly,
    hiddenInPicker: true,
  },
  {uuid: 'pbisRewardsLogo', iconName: 'pbisRewardsLogo', image: pbisRewardsLogo, hiddenInPicker: true},
]
