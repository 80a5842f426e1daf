import {useState} from 'react'
import type {GlobalConfig} from '#/core/records'
import {InputBox} from '#/ui/InputBox'
import {SettingSwitch} from '#/ui/SettingSwitch'
import {AppPicture} from './AppPicture'
import {type ConfigEditorProps, ConfigSwitch} from './ConfigSwitch'
import {HomeInMiniature} from './HomeInMiniature'

type ColorName = Exclude<keyof NonNullable<GlobalConfig['colors']>, 'bannerMessage'>

/** Settings for the app's names, colours and pictures. */
export function DesignSettings({config, onChange}: ConfigEditorProps) {
  const {names, colors, portalShape} = config
  /** The preview loads its pictures only when it is mounted. A new `key` mounts it again. */
  const [previewKey, setPreviewKey] = useState(0)
  const reloadPreview = () => setPreviewKey(key => key + 1)

  const color = (header: string, name: ColorName, defaultColor?: string) => (
    <InputBox
      header={header}
      colorPicker
      value={colors?.[name] ?? defaultColor}
      // A colour can be replaced, but not removed.
      onChangeText={newColor => newColor && onChange({colors: {[name]: newColor}})}
    />
  )
  return (
    <>
      <InputBox header="App Name" value={names?.full} onChangeText={full => onChange({names: {full}})} />
      <InputBox
        header="App Nickname"
        description="This is sometimes used instead of the full name"
        value={names?.nickname}
        onChangeText={nickname => onChange({names: {nickname}})}
      />
      <InputBox
        header="Short Description"
        description="Describe your app/organization in under 300 characters"
        multiline
        maxLength={300}
        value={config.descriptionLong}
        onChangeText={descriptionLong => onChange({descriptionLong})}
      />
      <AppPicture name="logo" onChange={reloadPreview} />
      {color('Primary Color', 'primary')}
      {color('App Background Color', 'background')}
      <AppPicture name="background" onChange={reloadPreview} />
      {color('Navigation Bar Color', 'navbar')}
      {color('Navigation Bar Text Color', 'navbarText', '#ffffff')}
      <AppPicture
        name="navbar"
        description="If you set this, this image will be shown at the top of your home screen (instead of your app's name)"
        onChange={reloadPreview}
      />
      {color('Text Header Color', 'text')}
      {color('Button Color', 'button')}
      {color('Portal Color', 'portal')}
      <SettingSwitch
        header="Portal Design"
        off="Circles"
        on="Blocks"
        color={colors?.button}
        value={portalShape === 'square'}
        onChange={isSquare => onChange({portalShape: isSquare ? 'square' : 'circle'})}
      />
      <ConfigSwitch
        config={config}
        onChange={onChange}
        name="searchBarEnabled"
        header="Show Search Bar?"
        off="Hide"
        on="Show"
      />
      <HomeInMiniature key={previewKey} config={config} />
    </>
  )
}
