import {Button} from '#/ui/Button'

type Props = {text: string; onPress: () => void}

/** Opens a section that most notifications can do without. */
export const SectionButton = (props: Props) => <Button {...props} small flat outline align="left" noMargin />
