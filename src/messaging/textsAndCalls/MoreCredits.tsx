import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {FoldingCard} from '#/ui/FoldingCard'
import {Text} from '#/ui/Text'

/** Sends people to the web version for phone credits. It doesn't sell them yet: see docs/hosting.md. */
export const MoreCredits = ({onToggle}: {onToggle: () => void}) => (
  <FoldingCard title="Get more phone credits" arrow="right" onToggle={onToggle}>
    <Text>Visit this screen on the web version of your app to get more phone credits.</Text>
    <Button text="Open on Web" small onPress={() => Util.openURL(Util.webURL())} />
  </FoldingCard>
)
