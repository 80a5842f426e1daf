import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {AccordionBlock, StoredBlock} from '#/core/blocks'
import {useHeadingColor} from '#/ui/ground'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'
import {Unfolding} from './Unfolding'

type Props = {
  item: AccordionBlock
  /** Given from outside, since the blocks in a row may be accordions again. */
  drawList: (blocks: StoredBlock[]) => ReactNode
}

/** Headers that show what belongs to them, one at a time. */
export function AccordionView({item, drawList}: Props) {
  const [open, setOpen] = useState<number>()
  const color = useHeadingColor()
  return (
    <View style={styles.rows}>
      {item.content?.map(({header = [], body = []}, place) => {
        const isOpen = place === open
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows are told apart by their place
          <View key={place}>
            <Touchable aria-expanded={isOpen} style={styles.header} onPress={() => setOpen(isOpen ? undefined : place)}>
              <Icon set="MaterialCommunityIcons" name={isOpen ? 'minus' : 'plus'} size={24} color={color} />
              <View style={styles.blocks}>{drawList(header)}</View>
            </Touchable>
            {isOpen ? <Unfolding style={styles.body}>{drawList(body)}</Unfolding> : null}
          </View>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  rows: {width: '90%', alignSelf: 'center'},
  header: {flexDirection: 'row', alignItems: 'center'},
  blocks: {flex: 1},
  body: {marginLeft: 30, paddingBottom: 20},
})
