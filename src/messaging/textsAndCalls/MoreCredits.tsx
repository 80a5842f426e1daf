import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {FoldingCard} from '#/ui/FoldingCard'
import {Text} from '#/ui/Text'

/** Sends admins to the web version of the app to buy phone credits. Buying isn't built yet: only staff add credits. */
export const MoreCredits = ({onToggle}: {onToggle: () => void}) => (
  <FoldingCard title="Get more phone credits" arrowDirection="right" onToggle={onToggle}>
    <Text>Visit this screen on the web version of your app to get more phone credits.</Text>
    <Button text="Open on Web" small onPress={() => Util.openURL(Util.webURL())} />
  </FoldingCard>
)
