import {View} from 'react-native'
import type {HTMLBlock} from '#/core/blocks'
import {useReading} from '../reading'
import {RenderHTML} from './RenderHTML'

/** A piece of HTML with its placeholders filled. */
export function HTMLView({item}: {item: HTMLBlock}) {
  const {fill} = useReading()
  return (
    <View style={{alignItems: 'center'}}>
      <RenderHTML code={fill(item.code)} />
    </View>
  )
}
