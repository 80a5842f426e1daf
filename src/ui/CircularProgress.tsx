import {StyleSheet, View} from 'react-native'
import Svg, {Circle} from 'react-native-svg'
import {Glob} from '#/services/Glob'
import {asTextOnWhite} from './readable'
import {Text} from './Text'

type Props = {
  /** In per cent. */
  value?: number
  color: string
  small?: boolean
  /** What is in progress, for screen readers. */
  label?: string
}

const {width} = Glob.get('dimensions')

/** A ring that fills clockwise from the top, with the percentage in the middle. */
export function CircularProgress({value = 0, color, small, label = 'Progress'}: Props) {
  const factor = small ? 0.5 : 1.5
  const diameter = Math.min(0.3 * width, 160) * factor
  const strokeWidth = Math.max(12 * factor, 6)
  const percent = Math.min(Math.max(value, 0), 100)
  const circumference = Math.PI * (diameter - strokeWidth)
  const ring = {cx: diameter / 2, cy: diameter / 2, r: (diameter - strokeWidth) / 2, strokeWidth}

  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={[styles.box, {width: diameter, height: diameter}]}
    >
      <Svg width={diameter} height={diameter} style={StyleSheet.absoluteFill}>
        <Circle {...ring} stroke="#eeeeee" fill="#ffffff" />
        {percent > 0 ? (
          <Circle
            {...ring}
            stroke={color}
            fill="none"
            strokeDasharray={circumference}
            strokeDashoffset={circumference * (1 - percent / 100)}
            strokeLinecap="round"
            transform={`rotate(-90 ${diameter / 2} ${diameter / 2})`}
          />
        ) : null}
      </Svg>
      <Text style={{color: asTextOnWhite(color), fontWeight: 'bold', fontSize: small ? 16 : 32}}>{percent}%</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {alignItems: 'center', justifyContent: 'center'},
})
