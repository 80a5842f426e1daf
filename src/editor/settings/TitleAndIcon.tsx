import {Glob} from '#/services/Glob'
import {InputBox} from '#/ui/InputBox'
import {IconPicker} from '#/ui/icons/IconPicker'
import {SectionHeading} from '#/ui/SectionHeading'
import type {SettingsProps} from '../settingsProps'

/** The settings of every screen, whatever its type. */
export function TitleAndIcon({draft, onChange, onOpenIconPicker}: SettingsProps & {onOpenIconPicker: () => void}) {
  const {txtName, icon, imgName, iconURL} = draft.metadata
  return (
    <>
      <InputBox
        openStyle
        flexibleWidth
        header="Title"
        value={txtName}
        onChangeText={title => onChange({metadata: {txtName: title}, content: {title}}, {restartsPreview: true})}
      />
      <SectionHeading style={{marginTop: 0.03 * Glob.get('dimensions').height}}>Icon</SectionHeading>
      <IconPicker
        icon={icon || imgName}
        iconURL={iconURL}
        onSelectIcon={selectedIcon =>
          onChange({metadata: {icon: selectedIcon, iconURL: undefined}, pendingUploads: {icon: null}})
        }
        onSetIconURL={url => onChange({metadata: {iconURL: url}, pendingUploads: {icon: null}})}
        onUploadStart={file => onChange({pendingUploads: {icon: file}})}
        onTogglePicker={isOpen => isOpen && onOpenIconPicker()}
      />
    </>
  )
}
