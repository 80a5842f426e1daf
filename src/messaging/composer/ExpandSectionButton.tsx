import {Button} from '#/ui/Button'

type Props = {text: string; onPress: () => void}

/** Expands an optional section of the form. */
export const ExpandSectionButton = (props: Props) => <Button {...props} small flat outline align="left" noMargin />
