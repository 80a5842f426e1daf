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
function fitHeight(field: HTMLTextAreaElement, canShrink: boolean) {
  const {scrollTop, parentElement} = field
  const parentStyle = parentElement?.style
  const {minHeight = ''} = parentStyle ?? {}
  if (canShrink) {
    if (parentStyle) parentStyle.minHeight = `${parentElement?.offsetHeight}px`
    field.style.height = '0'
  }
  const {scrollHeight, offsetHeight, clientHeight} = field
  if (canShrink || scrollHeight > clientHeight) field.style.height = `${scrollHeight + offsetHeight - clientHeight}px`
  if (canShrink && parentStyle) parentStyle.minHeight = minHeight
  field.scrollTop = scrollTop
}

/** Fits the height of a field in browsers without `field-sizing`, such as those of older iPhones. */
function useFittedHeight(field: RefObject<Field | null>) {
  const measuredText = useRef<string>(undefined)
  const textArea = () => {
    const element: unknown = field.current
    return element instanceof HTMLTextAreaElement ? element : null
  }
  useLayoutEffect(() => {
    const element = textArea()
    const previousText = measuredText.current
    if (!element || element.value === previousText) return
    measuredText.current = element.value
    // One more character can't reduce the height of the text. So don't measure whether the field can shrink: in long
    // texts, that would make typing slow.
    fitHeight(element, element.value.length !== (previousText?.length ?? 0) + 1)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: the element stays the same while the field is mounted.
  useLayoutEffect(() => {
    const element = textArea()
    if (!element) return
    let width = element.clientWidth
    // Measures again when the width changes. On a screen below the top one, the field has no size until the screen is
    // visible again.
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

const useAutoHeight = CSS.supports('field-sizing', 'content') ? () => {} : useFittedHeight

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
  useAutoHeight(field)

  const ownStyle: object = {
    caretColor: selectionColor,
    outlineStyle: 'none',
    minWidth: 0,
    textOverflow: 'ellipsis',
    fieldSizing: rest.multiline ? 'content' : undefined,
  }
  const invalidProps: object = {'aria-invalid': isInvalid}
  return (
    <SystemTextInput
      ref={field}
      placeholderTextColor={placeholderTextColor}
      blurOnSubmit={blurOnSubmit}
      style={[ownStyle, style]}
      {...invalidProps}
      {...rest}
    />
  )
}
