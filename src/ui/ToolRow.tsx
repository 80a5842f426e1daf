import {Children, type ReactNode, useState} from 'react'
import {ScrollView, type ScrollViewProps, StyleSheet, View} from 'react-native'
import {horizontalWheelProps} from '#/device/horizontalWheelProps'
import {toolWidth} from './toolWidth'

type Props = Pick<ScrollViewProps, 'scrollIndicatorInsets' | 'showsHorizontalScrollIndicator'> & {
  children: ReactNode
}

/** The buttons of a toolbar, in a row that scrolls. If they don't all fit, one is cut off as a hint to scroll. */
export function ToolRow({children, ...props}: Props) {
  const [width, setWidth] = useState(0)
  const tools = Children.toArray(children)
  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="always"
      contentContainerStyle={styles.tools}
      onLayout={({nativeEvent}) => setWidth(nativeEvent.layout.width)}
      {...horizontalWheelProps}
      {...props}
    >
      {Children.map(tools, tool => (
        <View style={{width: toolWidth(width, tools.length)}}>{tool}</View>
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({tools: {alignItems: 'center'}})
