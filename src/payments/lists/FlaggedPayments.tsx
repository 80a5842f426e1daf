/*
 * Fills a `WebVersion` card with fixed texts about blocked and failed payments; the caller chooses
 * only `screen`.
 */
import {WebVersion} from './WebVersion'

export const FlaggedPayments = ({screen}: {screen: string}) => (
  <WebVersion
    title="Flagged Payments"
    icon="credit-card-remove-outline"
    text="Open the web version of Vantilo to explore potential issues, like blocked/failed payments."
    screen={screen}
    toggle="toggleReviewIssues"
  />
)
