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
  drawList: (blocks: StoredBlock[]) => ReactNode
}

/** A list of headers that expand their content, one at a time. */
export function AccordionView({item, drawList}: Props) {
  const [open, setOpen] = useState<number>()
  const color = useHeadingColor()
  return (
    <View style={styles.rows}>
      {item.content?.map(({header = [], body = []}, index) => {
        const isOpen = index === open
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows are identified by their index
          <View key={index}>
            <Touchable aria-expanded={isOpen} style={styles.header} onPress={() => setOpen(isOpen ? undefined : index)}>
              <Icon set="MaterialCommunityIcons" name={isOpen ? 'minus' : 'plus'} size={24} color={color} />
              <View style={styles.blocks}>{drawList(header)}</View>
            </Touchable>
            {isOpen ? <Unfolding>{drawList(body)}</Unfolding> : null}
          </View>
        )
      })}
    </View>
  )
}

/** Expands its content vertically from the middle. */
function Unfolding({children}: {children: ReactNode}) {
  const share = useRef(new Animated.Value(0)).current
  useEffect(() => {
    Animated.spring(share, {toValue: 1, useNativeDriver, isInteraction: false}).start()
  }, [share])
  return <Animated.View style={[styles.body, {opacity: share, transform: [{scaleY: share}]}]}>{children}</Animated.View>
}

const styles = StyleSheet.create({
  rows: {width: '90%', alignSelf: 'center'},
  header: {flexDirection: 'row', alignItems: 'center'},
  blocks: {flex: 1},
  body: {marginLeft: 30, paddingBottom: 20},
})
