import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import type {AccountType as Details} from '#/core/records'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {IconPicker} from '#/ui/icons/IconPicker'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useTimedOut} from '#/ui/useTimedOut'
import {useAutosavedText} from '../useAutosavedText'
import {ChatPermissions} from './ChatPermissions'
import {SchoolRole} from './SchoolRole'
import {chatSentence, titleWithArticle} from './texts'

type Props = {
  type: string
  details: Details
  accountTypes: Record<string, Details>
  storedPasscode?: string
  mayEditSecurity: boolean
  isConnected: boolean
  onDelete: () => void
}

/** The settings of one account type. Every change is saved at once. */
export function AccountType({type, details, accountTypes, storedPasscode = '', ...props}: Props) {
  const {mayEditSecurity, isConnected, onDelete} = props
  const {icon, iconURL, locked, chatPermissions, wfRole} = details
  // The database path of the app that is open now: the admin may switch to another app while an icon is uploading.
  const [databaseRoute] = useState(Firebase.baseDbRoute)
  const [isPicking, setIsPicking] = useState(false)
  const [savedAt, setSavedAt] = useState(0)
  const isNoticeOver = useTimedOut(savedAt, 1500)

  const saveWithNotice = async (saving: Promise<void>) => {
    const isSaved = await save(saving)
    if (isSaved) setSavedAt(Date.now())
    return isSaved
  }
  const change = (fields: Parameters<typeof Database.updateAccountType>[1]) =>
    saveWithNotice(Database.updateAccountType(type, fields, databaseRoute))
  // An empty title isn't saved: people would see the account type's key instead.
  const [title, changeTitle] = useAutosavedText(
    details.title ?? '',
    async text => !text.trim() || change({title: text}),
  )
  const [passcode, changePasscode] = useAutosavedText(storedPasscode, text =>
    saveWithNotice(Database.setAccountTypePasscode(type, text)),
  )
  const toggleLock = () => {
    void change({locked: !locked})
    if (!locked && !passcode) changePasscode(Util.generateRandomCode(6))
  }

  return (
    <View role="group" aria-label={title} style={[Style.get('card'), styles.card]}>
      {isPicking ? null : (
        <Touchable accessibilityLabel={`Delete ${title}`} style={styles.trash} onPress={onDelete}>
          <Icon set="Feather" name="trash-2" size={22} color="#777" />
        </Touchable>
      )}
      {savedAt && !isNoticeOver ? (
        <View role="status" style={styles.saved}>
          <Icon set="Feather" name="check" size={18} color={green} />
          <Text style={styles.savedText}>Changes saved</Text>
        </View>
      ) : null}
      <IconPicker
        icon={icon}
        iconURL={iconURL}
        onSelectIcon={selectedIcon => void change({icon: selectedIcon, iconURL: null})}
        onSetIconURL={url => void change({iconURL: url})}
        onTogglePicker={setIsPicking}
      />
      <InputBox placeholder="Title" value={title} onChangeText={changeTitle} />
      {mayEditSecurity ? (
        <>
          <View style={styles.divider} />
          <SectionHeading style={styles.heading}>Security & Permissions</SectionHeading>
          <Button
            small
            outline={!locked}
            style={styles.toggle}
            text={locked ? 'Security: Private' : 'Security: Public'}
            icon={locked ? iconIDs.lock : iconIDs.unlock}
            onPress={toggleLock}
          />
          <Text style={styles.text}>
            {locked
              ? `People can only join this app as ${titleWithArticle(title)} if they know this secret passcode you set:`
              : `Anyone can join this app as ${titleWithArticle(title)}.`}
          </Text>
          {locked ? (
            <>
              <InputBox placeholder="Enter a passcode" isCode value={passcode} onChangeText={changePasscode} />
              {passcode ? null : <Text style={styles.text}>Without a passcode, nobody can join like this.</Text>}
              <Text style={styles.text}>
                You can also invite people to join this app as {titleWithArticle(title)} by sending them an invitation.
                You can send invitations within the "Invite Members" screen.
              </Text>
            </>
          ) : null}
          <Button
            small
            outline={!chatPermissions}
            style={styles.toggle}
            text={chatPermissions ? 'Direct Chats: On' : 'Direct Chats: Off'}
            icon={chatPermissions ? iconIDs['chat-outline'] : iconIDs['chat-remove-outline']}
            onPress={() => void change({chatPermissions: !chatPermissions})}
          />
          <Text style={styles.text}>{chatSentence({title, chatPermissions})}</Text>
          <ChatPermissions
            permissions={chatPermissions}
            accountTypes={accountTypes}
            onChange={permissions => void change({chatPermissions: permissions})}
          />
          {isConnected ? <SchoolRole role={wfRole} onChange={role => void change({wfRole: role})} /> : null}
        </>
      ) : null}
    </View>
  )
}

const green = '#15803d'

const styles = StyleSheet.create({
  card: {marginTop: 20},
  trash: {
    position: 'absolute',
    zIndex: 1,
    top: 10,
    right: 10,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  saved: {position: 'absolute', zIndex: 1, top: 4, left: 14, flexDirection: 'row', alignItems: 'center', gap: 4},
  savedText: {fontWeight: 'bold', color: green},
  divider: {height: 1, marginTop: 24, backgroundColor: '#e5e5e5'},
  heading: {marginTop: 20},
  toggle: {width: 250, marginTop: 14, alignSelf: 'flex-start', marginHorizontal: 0},
  text: {fontSize: 15, lineHeight: 21, marginTop: 4, color: palette.textMuted},
})
