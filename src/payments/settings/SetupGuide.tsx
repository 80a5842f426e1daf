import type {ComponentProps} from 'react'
import type {Navigation} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {build} from '#build/build'

/** Opens what helps to connect payments: schools that are connected with Wrenfield read their own. */
export const SetupGuide = ({
  navigation,
  ...button
}: {navigation: Navigation} & Pick<ComponentProps<typeof Button>, 'text' | 'small' | 'flat'>) => (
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
