import {useState} from 'react'
import type {Navigation} from '#/core/routes'
import {Glob} from '#/services/Glob'

/** Whether there is something before an app's front door. It is asked once: later, screens above would count too. */
export const useWayBack = (navigation: Navigation) =>
  useState(() => Glob.get('appIsVantilolike') && navigation.canGoBack())[0]
