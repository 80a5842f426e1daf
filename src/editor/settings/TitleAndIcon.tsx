import {Glob} from '#/services/Glob'
import {InputBox} from '#/ui/InputBox'
import {IconPicker} from '#/ui/icons/IconPicker'
import {SectionHeading} from '#/ui/SectionHeading'
import type {Editing} from '../editing'

/** The settings that all types of screens have. */
export function TitleAndIcon({draft, change, onPickIcon}: Editing & {onPickIcon: () => void}) {
  const {txtName, icon, imgName, iconURL} = draft.metadata
  return (
    <>
      <InputBox
        openStyle
        flexibleWidth
        header="Title"
        value={txtName}
        onChangeText={title => change({metadata: {txtName: title}, content: {title}}, {renewsPreview: true})}
      />
      <SectionHeading style={{marginTop: 0.03 * Glob.get('dimensions').height}}>Icon</SectionHeading>
      <IconPicker
        icon={icon || imgName}
        iconURL={iconURL}
        onSelectIcon={chosen => change({metadata: {icon: chosen, iconURL: undefined}, awaited: {icon: null}})}
        onSetIconURL={url => change({metadata: {iconURL: url}, awaited: {icon: null}})}
        onBegin={file => change({awaited: {icon: file}})}
        onTogglePicker={isOpen => isOpen && onPickIcon()}
      />
    </>
  )
}
