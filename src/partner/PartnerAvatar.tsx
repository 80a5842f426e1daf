import {View} from 'react-native'
import type {PartnerUser} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {ChildAvatar} from '#/ui/ChildAvatar'
import {useRead} from '#/ui/reading'
import {Skeleton} from '#/ui/Skeleton'

type Props = {
  /** The photo is found by the id; without one the initials stand there. */
  person: Pick<PartnerUser, 'first_name' | 'last_name'> & {id?: number | string}
  size: number
}

/** The photo of a grown-up at the connected school, or the initials. */
export function PartnerAvatar({person: {id, ...names}, size}: Props) {
  const photo = useRead(async () => (id ? (await Database.wfFetchProfilePhoto({wfID: id})).data : ''), [id])
  if (photo.isLoading) {
    return (
      <View aria-busy>
        <Skeleton width={size} height={size} />
      </View>
    )
  }
  return <ChildAvatar child={{...names, profile_photo: photo.value}} size={size} />
}
