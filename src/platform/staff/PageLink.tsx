import {TouchableLink} from '#/ui/TouchableLink'

/** Opens a page of the staff's tools in the browser. */
export const PageLink = ({text, link}: {text: string; link: string}) => (
  <TouchableLink type="web" openExternally text={text} link={link} textStyle={{textDecorationLine: 'underline'}} />
)
