import {StyleSheet, View} from 'react-native'
import {getSuperLightColor} from '#/core/colors'
import {wfFullName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {asTextOnTint} from '#/ui/readable'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'

export type ChildrenByID = Record<string, Child | undefined>

/** Children by id. Undefined while loading: the chip shows a skeleton then, so that the rows below don't move. */
export type LoadableChildren = ChildrenByID | undefined

type Props = {childID?: string; childrenByID: LoadableChildren; color: string}

/**
 * Shows for which child an invoice, payment or subscription is. Renders nothing if `childrenByID` is empty, for example
 * because no school is connected. A child who isn't in a loaded map appears as a skeleton.
 */
export function ChildChip({childID, childrenByID, color}: Props) {
  if (!childID || (childrenByID && Object.keys(childrenByID).length === 0)) return null
  const child = childrenByID?.[childID]
  const tint = getSuperLightColor(color)
  return (
    <View style={[styles.chip, {backgroundColor: tint}]}>
      {child ? (
        <>
          <PersonAvatar person={child} size={20} fontSize={10} color={color} style={styles.picture} />
          <Text style={[styles.name, {color: asTextOnTint(color)}]}>{wfFullName(child)}</Text>
        </>
      ) : (
        <>
          <Skeleton width={20} height={20} from={tint} to={`${color}80`} />
          <Skeleton width={70} height={10} from={tint} to={`${color}80`} />
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  chip: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginVertical: 4,
    paddingVertical: 3,
    paddingLeft: 4,
    paddingRight: 10,
    borderRadius: 20,
  },
  picture: {borderWidth: 0},
  name: {flexShrink: 1, fontSize: 13, fontWeight: '500'},
})
