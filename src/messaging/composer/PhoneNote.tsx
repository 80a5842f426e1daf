import {pluralize} from '#/core/text'
import {Glob} from '#/services/Glob'
import {HelpText} from '#/ui/HelpText'
import {Text} from '#/ui/Text'
import {withBold} from '#/ui/withBold'

type Props = {count: number; credits: number; isTooLong: boolean}

/** Shows how many phone credits the texts and calls will use. */
export const PhoneNote = ({count, credits, isTooLong}: Props) => (
  <HelpText
    noteStyle
    text={
      <Text>
        This message will send to <Text style={{fontWeight: 'bold'}}>{pluralize(count, 'phone number')}</Text>
        {count < 1
          ? '.'
          : `, which will use ${pluralize(count, 'phone credit')}. You currently have ${pluralize(credits, 'phone credit')}.`}
        {count > 0 && isTooLong ? (
          <Text style={{color: Glob.get('dangerRed')}}>
            {'\n\n'}
            {withBold(
              `*Heads up: Your text message is over ${Glob.get('maxTextMessageCharacters')} characters and will get cut off.* Check the text message preview below to see how it will look.`,
            )}
          </Text>
        ) : null}
      </Text>
    }
  />
)
