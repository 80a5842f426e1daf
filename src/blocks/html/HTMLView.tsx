import {View} from 'react-native'
import type {HTMLBlock} from '#/core/blocks'
import {useSurroundings} from '../surroundings'
import {RenderHTML} from './RenderHTML'

/** A piece of HTML with its placeholders filled. */
export function HTMLView({item}: {item: HTMLBlock}) {
  const {fill} = useSurroundings()
  return (
    <View style={{alignItems: 'center'}}>
      <RenderHTML code={fill(item.code)} />
    </View>
  )
}
