import {StyleSheet, View} from 'react-native'
import {platformOS} from '#/device/platform'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {asTextOnWhite} from '#/ui/readable'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SubmitBar} from '#/ui/SubmitBar'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useUnfinishedEntry} from '#/ui/useUnfinishedEntry'
import {anyAccountType} from '../memberEditor/AccountTypeChoice'
import {UserEditor} from '../memberEditor/UserEditor'
import type {Draft} from './InviteUsers'
import {useInvitees} from './useInvitees'

const newInvitation = {type: anyAccountType, groups: {}, privileges: {}}

type Props = {
  draft: Draft
  setDraft: (change: (draft: Draft) => Draft) => void
  onSend: (emails: string[]) => void
}

export function InvitationForm({draft, setDraft, onSend}: Props) {
  const {emailsText, message, account} = draft
  const change = (fields: Partial<Draft>) => setDraft(previous => ({...previous, ...fields}))
  const {emails, ...skipped} = useInvitees(emailsText)
  const {unfinished, field} = useUnfinishedEntry(emailsText, text => change({emailsText: text}))
  useAskBeforeLeaving(Boolean(emailsText.trim() || message.trim() || account?.internalAdminNote))

  return (
    <ScreenContainer
      title="Invite Members"
      footer={
        <SubmitBar
          text={`Send ${emails.length} ${emails.length === 1 ? 'invitation' : 'invitations'}`}
          isReady={emails.length > 0}
          onPress={() => onSend(emails)}
        />
      }
    >
      <HelpText
        text={
          'List the email(s) of everyone you\'d like to invite. We\'ll send out a special invitation code to each person for you. You can see all pending invitations in the "All members" screen, and you can edit or revoke invitations at any time.'
        }
      />
      <InputBox
        header="Emails"
        description="Separate email addresses with commas, new lines, or tabs."
        placeholder="alex@example.com, sam@example.com"
        multiline
        minHeight={80}
        flexibleWidth
        autoCapitalize="none"
        {...field}
      />
      <SkippedEntries {...skipped} unfinished={unfinished.trim()} />
      {emailsText || platformOS === 'web' ? null : <ImportNote />}
      <InputBox
        header="Message"
        showAsOptional
        placeholder="Welcome to our app!"
        multiline
        minHeight={80}
        flexibleWidth
        value={message}
        onChangeText={text => change({message: text})}
      />
      <HelpText
        style={{marginTop: 30}}
        text="If you want, you can simplify your members' signup process by setting their account type, groups, privileges, and more."
      />
      <UserEditor
        user={account ?? newInvitation}
        isInvitation
        isNewInvitation
        onUserUpdated={newAccount => change({account: newAccount})}
      />
    </ScreenContainer>
  )
}

type SkippedProps = Omit<ReturnType<typeof useInvitees>, 'emails'> & {unfinished: string}

/**
 * Lists the entries with an @ first, since they are probably mistyped addresses. The others may be names and headings
 * of a pasted table.
 */
const entriesText = (entries: string[]) =>
  [...entries.filter(entry => entry.includes('@')), ...entries.filter(entry => !entry.includes('@'))].join(', ')

/** Lists the skipped entries, so that admins don't have to look for them in a long text. */
const SkippedEntries = ({invalid, duplicates, existing, unfinished}: SkippedProps) => (
  <View role="status">
    {[
      {
        // Leaves out the last entry while the admin is still typing it. `unfinished` may begin with a name, such as
        // "Ann <ann@exam". In `invalid`, this name may be missing, so only the end is compared.
        entries: unfinished.endsWith(invalid.at(-1) ?? '') ? invalid.slice(0, -1) : invalid,
        singular: 'invalid email',
        plural: 'invalid emails',
      },
      {entries: duplicates, singular: 'duplicate email', plural: 'duplicate emails'},
      {
        entries: existing,
        singular: 'email of an existing member/invitation',
        plural: 'emails of existing members/invitations',
      },
    ].map(({entries, singular, plural}) =>
      entries.length > 0 ? (
        <View key={singular} style={styles.skipped}>
          <Text style={styles.warning}>
            {entries.length} {entries.length === 1 ? singular : plural} will be skipped
          </Text>
          <Text numberOfLines={6} style={styles.entries}>
            {entriesText(entries)}
          </Text>
        </View>
      ) : null,
    )}
  </View>
)

/** Recommends the web app, since long lists are easier to copy on a computer. */
function ImportNote() {
  const edition = useRead(() => Database.fetchPrimaryMetaApp(), []).value
  const {webLink, webLinkBase} = edition ?? {webLink: Util.webURL(), webLinkBase: new URL(Glob.get('webURL')).host}
  return (
    <Text style={styles.import}>
      Or, import members from another source using{' '}
      <TouchableLink type="web" link={webLink} text="the web app" openExternally /> on a computer ({webLinkBase})
    </Text>
  )
}

const styles = StyleSheet.create({
  skipped: {marginTop: 6},
  warning: {color: asTextOnWhite(Glob.get('vantiloOrange'))},
  entries: {color: palette.textSecondary},
  import: {marginTop: 12, color: palette.textSecondary},
})
