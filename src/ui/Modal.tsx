import type {ComponentProps} from 'react'
import {Modal as Cover} from '#/device/Modal'
import {BackgroundContext} from './background'
import {WithDialog} from './WithDialog'

/** A modal that covers the whole screen. Its text colours don't depend on the background of the screen below. */
export const Modal = ({children, ...props}: ComponentProps<typeof Cover>) => (
  <Cover {...props}>
    <BackgroundContext value="white">
      <WithDialog>{children}</WithDialog>
    </BackgroundContext>
  </Cover>
)
