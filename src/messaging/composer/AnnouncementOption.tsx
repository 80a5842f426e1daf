import {Checkbox} from '#/ui/Checkbox'
import {Text} from '#/ui/Text'
import {WFLogoIcon} from '#/ui/WFLogoIcon'

type Props = {isChecked: boolean; isAllowed: boolean; canManageUsers: boolean; onChange: (isChecked: boolean) => void}

/** Option to also post the notification as an announcement of the connected school. */
export const AnnouncementOption = ({isChecked, isAllowed, canManageUsers, onChange}: Props) => (
  <Checkbox
    checked={isAllowed && isChecked}
    disabled={!isAllowed}
    onChange={onChange}
    text={
      <Text>
        Wrenfield announcement <WFLogoIcon size={8} color="black" />
        {isAllowed ? null : (
          <Text>
            {'\n'}
            {canManageUsers
              ? '(Only available when sending immediately to everyone)'
              : '(Only available for users with full admin privileges)'}
          </Text>
        )}
      </Text>
    }
  />
)
