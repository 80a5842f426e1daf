import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {wfFullName} from '#/core/names'
import type {Subscription} from '#/core/paymentRecords'
import {TaggedChild} from '#/people/TaggedChild'
import {useTaggedChild} from '#/people/useTaggedChild'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {Dropdown} from '#/ui/Dropdown'
import {palette} from '#/ui/palette'
import {save} from '#/ui/save'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'

type Props = {subscription: Subscription; onChange: (changes: Partial<Subscription>) => void}

/** The child at the connected school that a subscription is for. If none is linked, the admin can choose one. */
export function LinkedChild({subscription: {id, metadata}, onChange}: Props) {
  const navigation = useNavigation()
  const [selectedID, setSelectedID] = useState<number>()
  const childID = metadata?.wfChildID
  const tagged = useTaggedChild(childID, {needsAll: true})
  const {child, childrenByID, refetch} = tagged

  const link = useBusy(async () => {
    if (!selectedID) return
    const isLinked = await save(Database.stripeConnectedAccountUpdateSubscriptionChild(id, selectedID), {
      title: 'Error',
      errorMessage: 'Failed to link child to subscription. Please try again.',
    })
    if (isLinked) onChange({metadata: {...metadata, wfChildID: String(selectedID)}})
  })
  const isLoading = tagged.isLoading || link.isBusy

  if (isLoading || child || tagged.failure) {
    const open = () =>
      child && navigation.push('wfChildDetails', {childID: child.id, onUpdateChild: () => void refetch()})
    return (
      <View style={styles.part}>
        <TaggedChild tagged={{...tagged, isLoading}} onPress={open} />
      </View>
    )
  }
  const children = Object.values(childrenByID).flatMap(one => one ?? [])
  if (childID || children.length === 0) return null
  return (
    <View style={styles.part}>
      <Dropdown
        header="Link Subscription to Child"
        placeholder="Select a child..."
        headerStyle={styles.heading}
        items={children.map(one => ({value: one.id, text: wfFullName(one)}))}
        value={selectedID}
        onSelect={setSelectedID}
        enableAutocomplete
        flexibleWidth
      />
      {selectedID ? <Button text="Save" small align="right" noMargin onPress={link.run} /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  part: {gap: 12, paddingTop: 14, borderTopWidth: 1, borderTopColor: palette.borderLight},
  heading: {marginTop: 0},
})
