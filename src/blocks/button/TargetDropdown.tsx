/*
 * Looks up a list of choices and a target field by the button's type, and joins them in one
 * dropdown. A selection goes out as a single change, so target and title can't get out of step in
 * between.
 */
import type {ButtonBlock} from '#/core/blocks'
import {Rex} from '#/services/Rex'
import {Dropdown} from '#/ui/Dropdown'
import {FieldHeading} from '#/ui/FieldHeading'
import {useRead} from '#/ui/reading'
import type {EditActions} from '../editing/editorProps'
import {buttonTargets} from './buttonTargets'
import {targetChoices} from './targetChoices'

type Props = {
  item: ButtonBlock
  edit: EditActions<ButtonBlock>
  /** If true, selecting a screen also sets the button's title. */
  setsTitle: boolean
}

/** Selects the screen, member or app that a button opens. Renders nothing for other actions. */
export function TargetDropdown({item, edit, setsTitle}: Props) {
  const {type} = item
  const choice = targetChoices[type]
  const field = buttonTargets[type]?.name
  // Only member lists need the privilege. Without a list of privileges, this is undefined and
  // counts as no permission.
  const canSelect = type !== 'button_chat' || Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers')
  // Returns an empty list instead of reading members that the user may not see. Reads again if the
  // permission or the type's list changes.
  const choices = useRead(async () => (canSelect && choice ? choice.read() : []), [canSelect, choice])

  if (!choice || !field) return null
  if (!canSelect) {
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
        const title = choices.value?.find(option => option.value === value)?.text
        // For a new button, selecting “Lunch” with the key “a” sends `{portal: 'a', title:
        // 'Lunch'}`.
        edit.change({[field]: value, ...(type === 'button_nav' && setsTitle && {title})})
      }}
    />
  )
}
