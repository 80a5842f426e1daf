import {PreventRemoveContext} from '@react-navigation/native'
import {use, useEffect, useRef} from 'react'
import type {ButtonBlock} from '#/core/blocks'
import {plainText, resolvePlaceholders} from '#/core/textParser'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {TextPieces} from '#/ui/TextPieces'
import {useBlockContext} from '../blockContext'
import {withUploadedURL} from '../files'
import {buttonTargets} from './buttonTargets'
import {runButtonAction} from './runButtonAction'

/** The types that the shared `Button` handles by itself, with its names for them. */
export const buttonTypeOfBlock: {[Type in ButtonBlock['type']]?: string} = {
  button_call: 'call',
  button_email: 'email',
  button_sms: 'sms',
}

const inLineWithTexts = {marginHorizontal: '5%'} as const

export const designOf = ({small, flat, outline, isLinkStyle, color, align, style, textStyle}: ButtonBlock) => ({
  ...{small, flat, outline, isLinkStyle, color},
  ...(align && align !== 'center' ? {align, style: [inLineWithTexts, style]} : {style}),
  textStyle: [{fontWeight: '500'} as const, textStyle],
})

/** A button as members see it. */
export function ButtonView({item}: {item: ButtonBlock}) {
  const context = useBlockContext()
  const {fillPlaceholders, fillPlaceholdersAsPieces, dataSourceRow} = context
  const unsavedRoutes = use(PreventRemoveContext)?.preventedRoutes
  const sharesApp = item.type === 'button_share_app'
  const appLink = useRef<string>(undefined)
  useEffect(() => {
    // Loads the link before the tap, since browsers allow sharing and copying only during a tap. If that fails, the tap
    // loads it.
    if (!sharesApp) return
    const setAppLink = (link: string) => {
      appLink.current = link
    }
    Database.fetchShareLink().then(setAppLink, () => {})
  }, [sharesApp])
  const targetField = buttonTargets[item.type]
  // In a data feed, a button is hidden if its target is empty in this row. Text messages can do without a recipient.
  if (dataSourceRow && targetField && item.type !== 'button_sms' && !fillPlaceholders(item[targetField.name]))
    return null

  const type = buttonTypeOfBlock[item.type]
  const title = fillPlaceholdersAsPieces(item.title)
  return (
    <Button
      {...designOf(item)}
      text={title.some(piece => typeof piece !== 'string') ? <TextPieces pieces={title} /> : title.join('')}
      type={type}
      errorMessage={targetField?.missingText}
      options={{
        phoneNumber: fillPlaceholders(item.number),
        emailAddress: fillPlaceholders(item.email),
        // Doesn't fill placeholders for the member's own data, since members don't send messages to themselves. If the
        // block has no recipient, the message opens with an example number.
        smsRecipient: item.recipient ? plainText(resolvePlaceholders(item.recipient, {dataSourceRow})) : '123456789',
        smsContent: fillPlaceholders(item.content),
      }}
      onPress={
        type
          ? undefined
          : () => void runButtonAction(withUploadedURL(item), {...context, appLink: appLink.current, unsavedRoutes})
      }
    />
  )
}
