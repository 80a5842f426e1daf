import {TouchableLink} from '#/ui/TouchableLink'

/** A page of the makers' tools. */
export const PageLink = ({text, link}: {text: string; link: string}) => (
  <TouchableLink type="web" openExternally text={text} link={link} textStyle={{textDecorationLine: 'underline'}} />
)
