import {type ReactNode, useEffect, useRef, useState} from 'react'
import {Animated, StyleSheet, View} from 'react-native'
import type {AccordionBlock, StoredBlock} from '#/core/blocks'
import {useNativeDriver} from '#/device/animation'
import {useHeadingColor} from '#/ui/background'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'

type Props = {
  item: AccordionBlock
  /** Renders a list of blocks. Passed as a prop to avoid an import cycle, since rows may contain accordions again. */
  renderBlocks: (blocks: StoredBlock[]) => ReactNode
}

/** A list of headers that expand their content, one at a time. */
export function AccordionView({item, renderBlocks}: Props) {
  const [openIndex, setOpenIndex] = useState<number>()
  const color = useHeadingColor()
  return (
    <View style={styles.rows}>
      {item.content?.map(({header = [], body = []}, index) => {
        const isOpen = index === openIndex
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows are identified by their index
          <View key={index}>
            <Touchable
              aria-expanded={isOpen}
              style={styles.header}
              onPress={() => setOpenIndex(isOpen ? undefined : index)}
            >
              <Icon set="MaterialCommunityIcons" name={isOpen ? 'minus' : 'plus'} size={24} color={color} />
              <View style={styles.blocks}>{renderBlocks(header)}</View>
            </Touchable>
            {isOpen ? <ExpandingView>{renderBlocks(body)}</ExpandingView> : null}
          </View>
        )
      })}
    </View>
  )
}

/** Shows its content with an animation that stretches it vertically from the middle. */
function ExpandingView({children}: {children: ReactNode}) {
  const progress = useRef(new Animated.Value(0)).current
  useEffect(() => {
    Animated.spring(progress, {toValue: 1, useNativeDriver, isInteraction: false}).start()
  }, [progress])
  return (
    <Animated.View style={[styles.body, {opacity: progress, transform: [{scaleY: progress}]}]}>
      {children}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  rows: {width: '90%', alignSelf: 'center'},
  header: {flexDirection: 'row', alignItems: 'center'},
  blocks: {flex: 1},
  body: {marginLeft: 30, paddingBottom: 20},
})
