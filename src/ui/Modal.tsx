import type {ComponentProps} from 'react'
import {Modal as Cover} from '#/device/Modal'
import {Ground} from './ground'
import {WithDialog} from './WithDialog'

/** Covers the whole screen: what stands in it has nothing to do with the ground below. */
export const Modal = ({children, ...props}: ComponentProps<typeof Cover>) => (
  <Cover {...props}>
    <Ground value="white">
      <WithDialog>{children}</WithDialog>
    </Ground>
  </Cover>
)
