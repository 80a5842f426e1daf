import {View} from 'react-native'
import type {LinkListBlock} from '#/core/blocks'
import {completeURL} from '#/core/text'
import {Util} from '#/services/Util'
import {useHeadingColor} from '#/ui/background'
import {Icon} from '#/ui/icons/Icon'
import {Touchable} from '#/ui/Touchable'
import {useBlockContext} from '../blockContext'
import {LinkRow} from './LinkRow'

/** A list of links to web pages. Also used by screens that consist of nothing else. */
export function LinkListView({item}: {item: LinkListBlock}) {
  const {navigation, fillPlaceholders} = useBlockContext()
  const color = useHeadingColor()
  const open = (title: string, url: string) => {
    if (url) navigation?.push('webNav', {title, url: completeURL(url)})
    else Util.alert('Oops!', "This item isn't linked to a website, sorry 😕")
  }
  return (
    <View>
      {item.rows?.map((row, index) => {
        // Older rows have a `navName` instead of a title.
        const title = fillPlaceholders(row.title || row.navName)
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows are identified by their index
          <Touchable key={index} accessibilityRole="link" onPress={() => open(title, fillPlaceholders(row.url))}>
            <LinkRow title={title}>
              <Icon set="Entypo" name="chevron-thin-right" size={20} color={color} />
            </LinkRow>
          </Touchable>
        )
      })}
    </View>
  )
}
