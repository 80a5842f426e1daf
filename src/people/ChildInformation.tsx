import type {ReactNode} from 'react'
import type {Child} from '#/core/partnerRecords'
import {TitledCard} from '#/ui/TitledCard'
import {TaggedChild} from './TaggedChild'
import {useTaggedChild} from './useTaggedChild'

type Props = {
  childID?: string
  /** The viewer is a payer, who may only see their own children. */
  isPayer?: boolean
  /** The child as the caller has loaded it. Shown only if this card can't load the child itself. */
  loadedChild?: Child
  icon?: ReactNode
}

/** A card with the child that a payment is for. Renders nothing if there is no such child. */
export function ChildInformation({childID, isPayer, loadedChild, icon}: Props) {
  const tagged = useTaggedChild(childID, {isPayer})
  const child = tagged.child ?? loadedChild
  if (!childID || (!tagged.isLoading && !tagged.failure && !child)) return null
  return (
    <TitledCard title="Child Information" icon={icon}>
      <TaggedChild tagged={{...tagged, child}} />
    </TitledCard>
  )
}
