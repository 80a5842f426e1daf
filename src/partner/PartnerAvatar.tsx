import {View} from 'react-native'
import type {PartnerUser} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {PersonAvatar} from '#/ui/PersonAvatar'
import {useRead} from '#/ui/reading'
import {Skeleton} from '#/ui/Skeleton'

type Props = {
  /** `id` identifies the person at the connected school, to look up the photo. Without it, the initials are shown. */
  person: Pick<PartnerUser, 'first_name' | 'last_name'> & {id?: number | string}
  size: number
}

/** The photo or the initials of an adult at the connected school. */
export function PartnerAvatar({person: {id, ...names}, size}: Props) {
  const photo = useRead(async () => (id ? (await Database.wfFetchProfilePhoto({wfID: id})).data : ''), [id])
  if (photo.isLoading) {
    return (
      <View aria-busy>
        <Skeleton width={size} height={size} />
      </View>
    )
  }
  return <PersonAvatar person={{...names, profile_photo: photo.value}} size={size} />
}
