import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {WebVersionLink} from './WebVersionLink'

/**
 * A card that refers admins to the web version for blocked and failed payments. `screen` and `toggle` are parts of the
 * names of analytics events.
 */
export const FlaggedPaymentsLink = ({screen}: {screen: string}) => (
  <WebVersionLink
    title="Flagged Payments"
    icon={<Icon set="MaterialCommunityIcons" name="credit-card-remove-outline" size={24} color={palette.cardText} />}
    text="Open the web version of Vantilo to explore potential issues, like blocked/failed payments."
    screen={screen}
    toggle="toggleReviewIssues"
  />
)
