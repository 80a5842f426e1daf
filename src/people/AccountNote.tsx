import type {StyleProp, ViewStyle} from 'react-native'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {build} from '#build/build'

type Props = {
  /** A text such as "ada@example.org Google account". */
  account: string
  isInThisApp?: boolean
  style?: StyleProp<ViewStyle>
}

/** Explains that one account works in every app. */
export const AccountNote = ({account, isInThisApp, style}: Props) => (
  <HelpText
    style={style}
    text={
      <Text>
        You're signed {isInThisApp ? 'into this app' : 'in'} with your {account}. You can use that one account across
        all apps in{' '}
        <TouchableLink
          type="web"
          text="the Vantilo ecosystem"
          link={build.editionSites.vantilo}
          openExternally
          textStyle={{textDecorationLine: 'underline'}}
        />
        .
      </Text>
    }
  />
)
