import {StyleSheet, type TextStyle, type ViewStyle} from 'react-native'
import {glob} from '#/core/glob'
import {getConfig} from '#/core/session'
import {appColorOnWhite} from './appColors'
import {palette} from './palette'
import {asTextOnWhite, blackOrWhiteOn} from './readable'

/** Width of the whole screen. `dimensions.width` is the shorter side. */
const width = glob.dimensions.fullWidth

// Functions, so that the styles have the colours of the current app.
const styles = {
  normalButtonText: (): TextStyle => ({
    flex: 1,
    color: blackOrWhiteOn(appColorOnWhite()),
    fontSize: 22,
    textAlign: 'center',
  }),
  button: (): ViewStyle => ({
    backgroundColor: appColorOnWhite(),
    width: 0.77 * width,
    maxWidth: 400,
    minHeight: 50,
    padding: 5,
    margin: 5,
    borderRadius: 100,
    alignSelf: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
  }),
  headerText: (): TextStyle => ({
    fontSize: 18,
    fontWeight: 'bold',
    color: asTextOnWhite(getConfig()?.colors?.text || palette.textBody),
  }),
  subheaderText: (): TextStyle => ({fontSize: 16, color: asTextOnWhite('gray')}),
  card: (): ViewStyle => ({
    width: '100%',
    marginVertical: 10,
    borderRadius: 20,
    padding: 20,
    backgroundColor: 'white',
    ...shadow(0.2, 3),
  }),
}

/** A soft shadow that looks the same on phones and in browsers. */
export const shadow = (opacity: number, radius: number): ViewStyle => ({
  boxShadow: `0 0 ${radius}px rgba(0, 0, 0, ${opacity})`,
})

export const Style = {
  get<Name extends keyof typeof styles>(name: Name) {
    const style = styles[name]?.() as ReturnType<(typeof styles)[Name]>
    // If this were a plain object, its `margin` would override the caller's `marginTop` in browsers.
    return style && StyleSheet.create({style}).style
  },
}
