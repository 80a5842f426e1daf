import {Fragment} from 'react'
import {StyleSheet} from 'react-native'
import {nameOfToken, type PostNames, postPieces} from '#/core/postTokens'
import {appColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'
import {asTextOnTint} from '#/ui/readable'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'

type Props = {
  text?: string
  names: PostNames
  onPressChild?: (id: string) => void
  onPressLesson: (id: string) => void
  numberOfLines?: number
}

/**
 * The text of a post. It contains tokens for people and lessons, which are replaced with their names. Names that are
 * unknown or still loading are shown as skeletons.
 */
export function PostText({text, names, onPressChild, onPressLesson, numberOfLines}: Props) {
  const color = appColorOnWhite()
  const actions = {child: onPressChild, lesson: onPressLesson, user: undefined}
  const renderPiece = (piece: ReturnType<typeof postPieces>[number]) => {
    if (typeof piece === 'string') return piece
    const name = nameOfToken(piece, names)
    if (name === undefined) return <Skeleton width={80} height={12} />
    const open = actions[piece.kind]
    if (!open) return <Text style={styles.name}>{name}</Text>
    // Some posts have a tinted background, such as private ones.
    const textStyle = [styles.name, {color: asTextOnTint(color)}]
    return (
      <TouchableLink type="button" showsFullText text={name} textStyle={textStyle} onPress={() => open(piece.id)} />
    )
  }
  return (
    <Text numberOfLines={numberOfLines} style={styles.text}>
      {postPieces(text).map((piece, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: pieces may repeat, and only their index is unique
        <Fragment key={index}>{renderPiece(piece)}</Fragment>
      ))}
    </Text>
  )
}

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 23, color: palette.textPrimary},
  name: {fontWeight: '600'},
})
