import type {ComponentProps} from 'react'
import {Modal as DeviceModal} from '#/device/Modal'
import {BackgroundContext} from './background'
import {DialogProvider} from './DialogProvider'

/**
 * A modal that covers the whole screen. It can show dialogs of its own. Its text colours don't depend on the background
 * of the screen below.
 */
export const Modal = ({children, ...props}: ComponentProps<typeof DeviceModal>) => (
  <DeviceModal {...props}>
    <BackgroundContext value="white">
      <DialogProvider>{children}</DialogProvider>
    </BackgroundContext>
  </DeviceModal>
)
