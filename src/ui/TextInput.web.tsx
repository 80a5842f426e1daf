import {type ComponentRef, type RefObject, useImperativeHandle, useLayoutEffect, useRef} from 'react'
import {TextInput as SystemTextInput} from 'react-native'
import {isDesktop} from '#/device/isDesktop'
import {palette} from './palette'
import type {TextInputProps} from './TextInput'

type Field = ComponentRef<typeof SystemTextInput>

/**
 * Fits the height of the field to its text. Fixes the parent's height meanwhile, so that the layout around it doesn't
 * jump.
 */
function fitHeight(field: HTMLTextAreaElement, mayShrink: boolean) {
  const {scrollTop, parentElement} = field
  const around = parentElement?.style
  const {minHeight = ''} = around ?? {}
  if (mayShrink) {
    if (around) around.minHeight = `${parentElement?.offsetHeight}px`
    field.style.height = '0'
  }
  const {scrollHeight, offsetHeight, clientHeight} = field
  if (mayShrink || scrollHeight > clientHeight) field.style.height = `${scrollHeight + offsetHeight - clientHeight}px`
  if (mayShrink && around) around.minHeight = minHeight
  field.scrollTop = scrollTop
}

/** For older iPhones, whose browser doesn't support `field-sizing`. */
function useFittedHeight(field: RefObject<Field | null>) {
  const fitted = useRef<string>(undefined)
  const area = () => {
    const element: unknown = field.current
    return element instanceof HTMLTextAreaElement ? element : null
  }
  useLayoutEffect(() => {
    const element = area()
    const before = fitted.current
    if (!element || element.value === before) return
    fitted.current = element.value
    // One more character can't make the text shorter. Skipping that measurement keeps typing fast in long texts.
    fitHeight(element, element.value.length !== (before?.length ?? 0) + 1)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is the same field as long as it is there.
  useLayoutEffect(() => {
    const element = area()
    if (!element) return
    let width = element.clientWidth
    // On a screen below the top one, the field has no size until it is shown again.
    const observer = new ResizeObserver(() => {
      if (width === element.clientWidth) return
      width = element.clientWidth
      fitHeight(element, true)
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
}

/** On phones, Enter hides the keyboard. On computers, the field keeps the focus. */
const blurOnSubmit = isDesktop ? false : undefined

const useOwnHeight = CSS.supports('field-sizing', 'content') ? () => {} : useFittedHeight

/** Behaves as on phones: only the coloured cursor shows the focus, and the height of the field fits its text. */
export function TextInput({
  selectionColor,
  isInvalid,
  placeholderTextColor = palette.placeholder,
  style,
  ref,
  ...rest
}: TextInputProps) {
  const field = useRef<Field>(null)
  useImperativeHandle(ref, () => field.current as Field, [])
  useOwnHeight(field)

  const own: object = {
    caretColor: selectionColor,
    outlineStyle: 'none',
    minWidth: 0,
    textOverflow: 'ellipsis',
    fieldSizing: rest.multiline ? 'content' : undefined,
  }
  const invalid: object = {'aria-invalid': isInvalid}
  return (
    <SystemTextInput
      ref={field}
      placeholderTextColor={placeholderTextColor}
      blurOnSubmit={blurOnSubmit}
      style={[own, style]}
      {...invalid}
      {...rest}
    />
  )
}
