import {build} from '#build/build'
import scheduleImage from '#resources/pictures/general_schedule.png'
import {glob} from './glob'

/** Settings of the build, by the names with which `School.get` reads them. */
type SchoolValues = {
  'app link ios': string
  'app link android': string
  amplitudeAPIKey: string
  'schedule image': number
  'covid19 approved ids sheet id': string
  'covid19 vaccinations sheet id': string
  // No build defines these. Screens must work without them.
  'background image'?: number
  'events sheet id'?: string
  'buildings url'?: string
}

const values: SchoolValues = {
  'app link ios': build.vantiloAppStoreLinks.ios,
  'app link android': build.vantiloAppStoreLinks.android,
  amplitudeAPIKey: build.amplitudeAPIKey[glob.appIsDevelopmentMode ? 'development' : 'production'],
  'schedule image': scheduleImage,
  'covid19 approved ids sheet id': build.covid19ApprovedSheetID,
  'covid19 vaccinations sheet id': build.covid19VaccinationsSheetID,
}

export const getBuildSetting = <Key extends keyof SchoolValues>(key: Key) => values[key]
