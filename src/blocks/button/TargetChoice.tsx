/*
 * Offers a searchable list of targets and writes the selected one to the field that belongs to the
 * button's type. Types without a list or a field render nothing, and chat recipients are listed
 * only for admins who may manage users.
 */
import type {ButtonBlock} from '#/core/blocks'
import {Rex} from '#/services/Rex'
import {Dropdown} from '#/ui/Dropdown'
import {FieldHeading} from '#/ui/FieldHeading'
import {useRead} from '#/ui/reading'
import type {Edit} from '../editing/contract'
import {buttonTargets} from './buttonTargets'
import {targetChoices} from './targetChoices'

type Props = {
  item: ButtonBlock
  edit: Edit<ButtonBlock>
  /** Whether selecting a screen also sets the button's title. */
  namesButton: boolean
}

/** Selects the screen, member or app that a button opens. Renders nothing for other actions. */
export function TargetChoice({item, edit, namesButton}: Props) {
  const {type} = item
  const choice = targetChoices[type]
  const field = buttonTargets[type]?.field
  const mayChoose = type !== 'button_chat' || Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers')
  // Called before the early returns, since hooks must run in the same order on every render.
  // Without permission, it yields an empty list and no members are read.
  const choices = useRead(async () => (mayChoose && choice ? choice.read() : []), [mayChoose, choice])

  if (!choice || !field) return null
  if (!mayChoose) {
    return (
      <FieldHeading
        text={choice.header}
        description="Sorry, you don't have permission to view app users."
        style={{marginTop: 20}}
      />
    )
  }
  return (
    <Dropdown
      header={choice.header}
      placeholder="Search"
      enableAutocomplete
      items={choices.value}
      value={item[field]}
      onSelect={value => {
        const title = choices.value?.find(each => each.value === value)?.text
        // Spreading false adds nothing, so other types and buttons with their own title get only
        // the new target.
        edit.change({[field]: value, ...(type === 'button_nav' && namesButton && {title})})
      }}
    />
  )
}
