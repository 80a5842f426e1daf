import type {ComponentProps} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {ClassroomPost} from '#/core/partnerRecords'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {shadow} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {useFriendlyDate} from '#/ui/useToday'
import {ZoomPicture} from '#/ui/ZoomPicture'
import {PostText} from './PostText'
import {authorOf, isUntagged} from './posts'

type Props = Omit<ComponentProps<typeof PostText>, 'text'> & {post: ClassroomPost; style?: StyleProp<ViewStyle>}

/** A post from a classroom, with a photo, a text or both. */
export function WFActivityPost({post, style, ...textProps}: Props) {
  const {date, normalized_text, large_photo_url} = post
  const author = authorOf(post, textProps.names.users)
  const friendlyDate = useFriendlyDate()
  // A photo is highlighted until the school has tagged the children in it.
  const background = post.private ? styles.private : isUntagged(post) && styles.untagged
  return (
    <View style={[styles.card, style, background]}>
      {large_photo_url ? (
        <ZoomPicture source={{uri: large_photo_url}} accessibilityLabel="Classroom photo" style={styles.photo} />
      ) : null}
      <View style={styles.words}>
        <View style={styles.line}>
          <Text style={styles.author}>{author}</Text>
          {post.private ? (
            <View role="img" accessibilityLabel="Private">
              <Icon icon={iconIDs.lock} size={15} color="#888" />
            </View>
          ) : null}
          <Text style={styles.date}>{date ? friendlyDate(date) : ''}</Text>
        </View>
        {normalized_text ? <PostText text={normalized_text} {...textProps} /> : null}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: {marginBottom: 14, borderRadius: 12, backgroundColor: 'white', ...shadow(0.15, 5)},
  untagged: {backgroundColor: '#fffce0'},
  private: {backgroundColor: '#ddd'},
  photo: {width: '100%', height: 200, borderTopLeftRadius: 8, borderTopRightRadius: 8},
  words: {gap: 6, padding: 14},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  author: {flexShrink: 1, fontSize: 16, fontWeight: '600', color: palette.textPrimary},
  date: {flex: 1, minWidth: 100, fontSize: 14, textAlign: 'right', color: palette.textSecondary},
})
