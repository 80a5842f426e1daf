declare module '*.png' {
  import type {ImageRequireSource} from 'react-native'

  const picture: ImageRequireSource
  export default picture
}

declare module '*.ttf' {
  const font: number
  export default font
}

declare module '*.woff2' {
  const url: string
  export default url
}
