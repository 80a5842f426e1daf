import {useState} from 'react'
import type {Navigation} from '#/core/routes'
import {School} from '#/services/School'

/** Whether there is something before an app's front door. It is asked once: later, screens above would count too. */
export const useWayBack = (navigation: Navigation) =>
  useState(() => !School.isBuildsOwnApp() && navigation.canGoBack())[0]
