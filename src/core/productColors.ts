import {build} from '#build/build'

const vantiloColor = '#5b59d6'

export const productColors = {
  primaryColor: build.primaryColor || vantiloColor,
  vantiloColor,
  vantiloYellow: '#FFE845',
  vantiloGreen: '#5EE97B',
  vantiloRed: '#EB4520',
  vantiloOrange: '#FFA945',
  dangerRed: '#bd0000',
  gray: '#5D5D5C',
  'light gray': '#EEEEEE',
  'very light gray': '#DBDBDB',
  'extremely light gray': '#DBDBDB',
}
