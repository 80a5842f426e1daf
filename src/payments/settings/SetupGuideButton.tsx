import type {ComponentProps} from 'react'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'

/** Opens the setup guide. Schools that are connected with Wrenfield have a guide of their own. */
export function SetupGuideButton(button: Pick<ComponentProps<typeof Button>, 'text' | 'small' | 'flat'>) {
  const navigation = useNavigation()
  return (
    <Button
      {...button}
      outline
      color={Glob.get('vantiloColor')}
      icon="book"
      onPress={() => {
        const {setup, schoolSetup} = build.paymentsGuides
        const url = Rex.getConfig()?.wrenfieldIntegrationEnabled ? schoolSetup : setup
        navigation.push('webNav', {title: 'Setting up Vantilo Payments', url})
      }}
    />
  )
}
