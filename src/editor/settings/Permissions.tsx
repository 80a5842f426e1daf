/*
 * Lets the user choose who finds a screen, who posts and comments in it and who edits it. The
 * account types are loaded first, because the choices for access and posting are built from them.
 * Visibility and access share two metadata fields that are written together, while posting and
 * commenting are stored in the draft's content. Editors take another path: they are managed
 * through the `editors` object and not through `onChange`.
 */
import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {accountTypeOfNobody, isHiddenFromAll} from '#/core/portals'
import type {PortalMetadata} from '#/core/records'
import {capitalize, compareStrings} from '#/core/text'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {withBold} from '#/ui/withBold'
import type {Content} from '../draft'
import {nounOf, type SettingsProps} from '../settingsProps'
import {AccountTypesOption} from './AccountTypesOption'
import {EditorsSavedMessage} from './EditorsSavedMessage'
import {editAllPrivilege} from './EditorsSheet'
import {RadioSection} from './RadioSection'
import {Subheading} from './Subheading'
import type {Editors} from './useEditors'

type Props = SettingsProps & {
  /** Undefined if the user lacks the privilege to manage members. */
  editors?: Editors
}

/** Settings for who may see the screen, post in it and edit it. Only some apps have them. */
export const Permissions = (props: Props) =>
  Rex.getConfig()?.granularSecurityEnabled ? <AllPermissions {...props} /> : null

function AllPermissions(props: Props) {
  // The empty dependency list makes this a single read per mount. As long as there is no value, be
  // it for loading or for an error, the settings are replaced by the waiting or error view.
  const accountTypes = useRead(readAccountTypes, [])
  return (
    <>
      <SectionHeading>Permissions</SectionHeading>
      {/* Without the list, selecting "only specific account types" would select none, which lets everybody in. */}
      {accountTypes.value ? (
        <>
          <VisibilitySettings {...props} accountTypes={accountTypes.value} />
          <MorePermissions {...props} accountTypes={accountTypes.value} />
        </>
      ) : (
        <LoadingOrErrorView wait={accountTypes} isInline />
      )}
    </>
  )
}

/**
 * Derived from the loader, so the groups of settings follow any change to what it returns.
 */
type WithAccountTypes = {accountTypes: Awaited<ReturnType<typeof readAccountTypes>>}

/** Loads the app's account types. Older apps don't store them, but have a list of default screens for each type. */
async function readAccountTypes() {
  // `??` goes on to the next source only for null or undefined. An empty object from the first
  // source is kept, and if neither source has anything, the list is empty.
  const types = (await Database.fetchAllAccountTypeDetails()) ?? (await Database.getAllDefaultPortals()) ?? {}
  // The key stands in for a missing or empty title: `{parent: {title: 'Family'}, staff: {}}` gives
  // the texts "Family" and "staff". Sorting goes by this text, not by the key, to match what the
  // user reads.
  return Object.entries(types)
    .map(([key, type]) => ({key, text: ('title' in type && type.title) || key}))
    .sort((a, b) => compareStrings(a.text, b.text))
}

/**
 * Presents one stored state as two radio groups. There is no separate field for "hidden": it is a
 * list of allowed types that contains the type of nobody, which `isHiddenFromAll` recognizes.
 */
function VisibilitySettings({draft, onChange, accountTypes}: Props & WithAccountTypes) {
  const {portalType, allowedAccountTypes: allowedTypes, restrictedToFeedSubscribers: isForSubscribers} = draft.metadata
  const isHidden = isHiddenFromAll(draft.metadata)
  const noun = nounOf(draft)
  // Writes both fields each time, so that the options exclude one another: choosing account types
  // clears the limit to subscribers, and `allow(null, true)` clears the types. Hiding the screen
  // replaces an earlier list too, so making it visible again with `allow(null)` opens it to
  // everybody.
  const allow = (types: PortalMetadata['allowedAccountTypes'], subscribers: true | null = null) =>
    onChange({metadata: {allowedAccountTypes: types, restrictedToFeedSubscribers: subscribers}})

  // The access group is left out for a hidden screen. Its marker is a non-null list as well, so
  // the option for specific account types would otherwise appear as chosen.
  return (
    <>
      <RadioSection
        text="Visibility"
        title="Screen Visibility"
        message="You can control whether this screen is discoverable in the app. If a screen is hidden, it can only be accessed if you link to it directly from another screen. If a screen is visible, any users who have access can find it and add it to their home screen (you can specify who has access under the Access section below)."
      >
        <Checkbox
          radio
          checked={!isHidden}
          text={withBold('This screen is *visible* in the app')}
          onChange={() => allow(null)}
        />
        <Checkbox
          radio
          checked={isHidden}
          text={withBold('This screen is *hidden* from everyone')}
          onChange={() => allow({[accountTypeOfNobody]: true})}
        />
      </RadioSection>
      {isHidden ? null : (
        <RadioSection
          text="Access"
          title="Screen Access"
          message="You can choose who is able to find this screen in the app. If you restrict access, this screen can only be accessed by the users who meet the criteria you specify below (unless you link to it directly from another screen)."
        >
          <Checkbox
            radio
            checked={!isForSubscribers && !allowedTypes}
            text={withBold(`*All users* have access to this ${noun}`)}
            onChange={() => allow(null)}
          />
          {portalType === 'activityFeed' ? (
            <Checkbox
              radio
              checked={Boolean(isForSubscribers)}
              text={withBold(
                `Only *${noun === 'chat' ? 'users in this chat' : 'users subscribed to this feed'}* have access`,
              )}
              onChange={() => allow(null, true)}
            />
          ) : null}
          <AccountTypesOption
            allowedTypes={allowedTypes}
            accountTypes={accountTypes}
            text={withBold(
              allowedTypes
                ? `Only these *account types* can access this ${noun}:`
                : 'Only specific *account types* have access',
            )}
            onChange={allow}
          />
        </RadioSection>
      )}
    </>
  )
}

/**
 * Web pages (`webNav`) are not in this list, so they never offer editors here. A draft without a
 * portal type doesn't match either.
 */
const portalTypesWithEditors = ['dynamic', 'activityFeed', 'events']

/**
 * Takes `editors` out of the props, as the posting settings don't need it. A feed always has
 * posting settings, but the part for editors needs both the privilege and a stored screen of a
 * suitable type.
 */
function MorePermissions({editors, ...props}: Props & WithAccountTypes) {
  const {draft} = props
  const {accountTypesAllowedToPost, accountTypesAllowedToComment} = draft.content
  const isFeed = draft.metadata.portalType === 'activityFeed'
  const noun = nounOf(draft)
  // Zero if the user can't manage members, since `editors` is undefined then.
  const hasEditors = Object.keys(editors?.selected ?? {}).length > 0
  // Editors can't be added to a new screen before it is stored: it has no `navName` yet.
  const offersEditors = draft.navName && portalTypesWithEditors.includes(draft.metadata.portalType ?? '')
  // `isSaved` counts as well: after the last editor was removed, the section must stay open to
  // show that this was saved.
  const hasPermissions =
    Boolean(accountTypesAllowedToPost || accountTypesAllowedToComment || editors?.isSaved) || hasEditors
  // The initial value is used only for the first render. Permissions that turn up later, such as
  // editors set after mounting, open the section through `hasPermissions` in the condition below,
  // while this state is still false.
  const [isOpen, setIsOpen] = useState(hasPermissions)

  // A calendar that isn't stored yet, or whose user lacks the privilege, shows nothing at all
  // here, not even the button. A new feed goes on, because its posting settings don't need a
  // `navName`.
  if (!isFeed && !(editors && offersEditors)) return null
  if (!isOpen && !hasPermissions) {
    return (
      <Button small flat outline text="Show more permissions" style={styles.more} onPress={() => setIsOpen(true)} />
    )
  }
  return (
    <>
      {/* `onAllow` keeps this section open when the user removes the last restriction. */}
      {isFeed ? <PostingPermissions {...props} onAllow={() => setIsOpen(true)} /> : null}
      {editors && offersEditors ? (
        <>
          <Subheading
            text={`${capitalize(noun)} Editors${isFeed ? '/Moderators' : ''}`}
            title="Screen Editors"
            message={`You select specific users to be able to edit this ${noun}. Note that admins with the ${editAllPrivilege} superpower can always edit this ${noun}.`}
          />
          <Button
            small
            flat
            align="left"
            noMargin
            text={hasEditors ? 'Manage Editors' : 'Add Editors'}
            textStyle={styles.bold}
            onPress={() => editors.setIsOpen(true)}
          />
          {editors.isSaved ? <EditorsSavedMessage /> : null}
        </>
      ) : null}
    </>
  )
}

/**
 * Two independent radio groups, one for posting and one for replies or comments. In both, null
 * stands for everybody and a map for the chosen account types, the same convention as for access.
 */
function PostingPermissions({
  draft,
  onChange,
  accountTypes,
  onAllow,
}: SettingsProps & WithAccountTypes & {onAllow: () => void}) {
  // With `disableComments`, the second group is only hidden: its stored restriction stays in the
  // draft and shows again once comments are enabled.
  const {accountTypesAllowedToPost: mayPost, accountTypesAllowedToComment: mayComment, disableComments} = draft.content
  const noun = nounOf(draft)
  const isChat = noun === 'chat'
  const members = isChat ? 'chat members' : 'feed subscribers'
  // "All" reaches only as far as access does. A chat limited to its members reads "All chat
  // members can post in this chat", an unrestricted one "All users can post in this chat".
  const who = draft.metadata.restrictedToFeedSubscribers ? members : 'users'
  const comment = isChat ? 'reply to' : 'comment on'
  // Every choice in both groups passes through here. The call to `onAllow` matters if the section
  // is open just because a restriction exists: choosing "all" sets that field to null, and without
  // the call the settings would collapse into the button under the user's finger.
  const allow = (content: Partial<Content>) => {
    onAllow()
    onChange({content})
  }

  return (
    <>
      <RadioSection
        text="Messages"
        title="Message Permissions"
        message={`You can control who is allowed to post messages in this ${noun}.`}
      >
        <Checkbox
          radio
          checked={!mayPost}
          text={withBold(`*All* *${who}* can post in this ${noun}`)}
          onChange={() => allow({accountTypesAllowedToPost: null})}
        />
        <AccountTypesOption
          allowedTypes={mayPost}
          accountTypes={accountTypes}
          text={
            mayPost ? 'Only these account types can post messages:' : 'Only specific account types can post messages'
          }
          onChange={accountTypesAllowedToPost => allow({accountTypesAllowedToPost})}
        />
      </RadioSection>
      {disableComments ? null : (
        <RadioSection
          text={isChat ? 'Replies' : 'Comments'}
          title={isChat ? 'Replying Permissions' : 'Commenting Permissions'}
          message={
            isChat
              ? "You've enabled replies in this chat. If you want, you can customize who is allowed to reply to messages that are posted in this chat."
              : "You've enabled comments in this feed. If you want, you can customize who is allowed to comment on messages that are posted in this feed."
          }
        >
          <Checkbox
            radio
            checked={!mayComment}
            text={withBold(`*All* *${who}* can ${comment} messages`)}
            onChange={() => allow({accountTypesAllowedToComment: null})}
          />
          <AccountTypesOption
            allowedTypes={mayComment}
            accountTypes={accountTypes}
            text={
              mayComment
                ? `Only these account types can ${comment} messages:`
                : `Only specific account types can ${comment} messages`
            }
            onChange={accountTypesAllowedToComment => allow({accountTypesAllowedToComment})}
          />
        </RadioSection>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  bold: {fontWeight: 'bold'},
  more: {marginTop: 20},
})
