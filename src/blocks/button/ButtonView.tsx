import {PreventRemoveContext} from '@react-navigation/native'
import {use, useEffect, useRef} from 'react'
import type {ButtonBlock} from '#/core/blocks'
import {plainText, textParser} from '#/core/textParser'
import {Database} from '#/services/Database'
import {Button} from '#/ui/Button'
import {TextPieces} from '#/ui/TextPieces'
import {useBlockContext} from '../blockContext'
import {withUploadedURL} from '../files'
import {buttonTargets} from './buttonTargets'
import {followButton} from './followButton'

/** Actions that the shared `Button` carries out by itself. */
export const ownTypes: {[Type in ButtonBlock['type']]?: string} = {
  button_call: 'call',
  button_email: 'email',
  button_sms: 'sms',
}

const inLineWithTexts = {marginHorizontal: '5%'} as const

export const shapeOf = ({small, flat, outline, isLinkStyle, color, align, style, textStyle}: ButtonBlock) => ({
  ...{small, flat, outline, isLinkStyle, color},
  ...(align && align !== 'center' ? {align, style: [inLineWithTexts, style]} : {style}),
  textStyle: [{fontWeight: '500'} as const, textStyle],
})

/** A button as members see it. */
export function ButtonView({item}: {item: ButtonBlock}) {
  const context = useBlockContext()
  const {fill, parse, dataSourceRow} = context
  const unsavedRoutes = use(PreventRemoveContext)?.preventedRoutes
  const sharesApp = item.type === 'button_share_app'
  const appLink = useRef<string>(undefined)
  useEffect(() => {
    if (!sharesApp) return
    const keep = (link: string) => {
      appLink.current = link
    }
    Database.fetchShareLink().then(keep, () => {})
  }, [sharesApp])
  const needed = buttonTargets[item.type]
  // In a data feed, a button is hidden if its target is empty in this row. Text messages need no recipient.
  if (dataSourceRow && needed && item.type !== 'button_sms' && !fill(item[needed.field])) return null

  const type = ownTypes[item.type]
  const title = parse(item.title)
  return (
    <Button
      {...shapeOf(item)}
      text={title.some(piece => typeof piece !== 'string') ? <TextPieces pieces={title} /> : title.join('')}
      type={type}
      errorMessage={needed?.missing}
      options={{
        phoneNumber: fill(item.number),
        emailAddress: fill(item.email),
        // Filled from the data row only, since members don't send messages to themselves.
        smsRecipient: item.recipient ? plainText(textParser(item.recipient, {dataSourceRow})) : '123456789',
        smsContent: fill(item.content),
      }}
      onPress={
        type
          ? undefined
          : () => void followButton(withUploadedURL(item), {...context, appLink: appLink.current, unsavedRoutes})
      }
    />
  )
}
