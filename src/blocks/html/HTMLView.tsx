import {View} from 'react-native'
import type {HTMLBlock} from '#/core/blocks'
import {useBlockContext} from '../blockContext'
import {RenderHTML} from './RenderHTML'

/** A piece of HTML with its placeholders filled. */
export function HTMLView({item}: {item: HTMLBlock}) {
  const {fillPlaceholders} = useBlockContext()
  return (
    <View style={{alignItems: 'center'}}>
      <RenderHTML code={fillPlaceholders(item.code)} />
    </View>
  )
}
