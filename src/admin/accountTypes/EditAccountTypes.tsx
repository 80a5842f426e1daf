import {type ComponentRef, useEffect, useRef, useState} from 'react'
import {type ScrollView, StyleSheet, View} from 'react-native'
import {AccountTypeButton} from '#/people/AccountTypeButton'
import {isSchoolEnabledAndConnected} from '#/people/connectedSchool'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {Style} from '#/ui/Style'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useScreenView} from '#/ui/useScreenView'
import {AccountType} from './AccountType'
import {titleWithArticle} from './texts'

type Template = ReturnType<typeof Glob.getAllAccountTypes>[number]

const templates = Glob.getAllAccountTypes()
  .filter(({hideOption}) => !hideOption)
  .sort((a, b) => (a.buttonText < b.buttonText ? -1 : 1))

/** The app's account types. Each new member joins as one of them. */
export function EditAccountTypes() {
  const showDialog = useDialog()
  // The privileges are null until the home screen has opened.
  const mayEditSecurity =
    Rex.getConfig()?.granularSecurityEnabled === true && Rex.getSessionMemory('adminPrivileges') !== null

  const types = useLive(show => Database.subscribeToAccountTypes(show), [])
  const passcodes = useLive(show => Database.subscribeToAccountTypesSecurityInfo(show), [])
  const {value: isConnected = false} = useRead(isSchoolEnabledAndConnected, [])
  const [isAdding, setIsAdding] = useState(false)
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null)
  /** Keys of the account types before the admin added one. This tells which one is new, to scroll to it. */
  const previousKeys = useRef<string[]>(undefined)

  useScreenView('editAccountTypes', {tutorialTask: 'viewAccountTypes'})
  // Older apps have no account types in the database, only lists of the screens that members see first. So the
  // account types are created from these lists.
  useEffect(() => {
    Database.setAccountTypesIfLegacyDb().catch(() => {})
  }, [])

  const entries = Object.entries(types.value ?? {})
  const add = ({buttonText: title, iconName: icon}: Template) => {
    Analytics.logEvent('touch_editAccountTypes_addAccountType', {title, icon})
    setIsAdding(false)
    previousKeys.current = entries.map(([key]) => key)
    // The new account type starts with the same home screen as the first one in the list.
    void save(Database.addAccountType({title, icon, defaultPortals: entries[0]?.[1].defaultPortals}))
  }
  const scrollToNew = (type: string, y: number) => {
    if (!previousKeys.current || previousKeys.current.includes(type)) return
    previousKeys.current = undefined
    scroller.current?.scrollTo({y: y - 10})
  }
  const remove = (accountTypeID: string) => {
    Analytics.logEvent('touch_editAccountTypes_pressDeleteAccountType', {accountTypeID})
    const title = types.value?.[accountTypeID]?.title
    if (entries.length < 2) {
      return showDialog({
        title: "You can't delete all account types",
        message: `Your app needs to have at least one account type, so you would need to make a new account type before you can delete this ${title?.toLowerCase() ?? ''} type.\n\nNote that if there's only one account type, we won't actually show it to your users when they sign up; we will just assume they are signing up as ${titleWithArticle(title)}.`,
        confirm: {text: 'Got it'},
      })
    }
    showDialog({
      title: 'Are you sure?',
      message: `Deleting this account type will mean that every member who's currently ${titleWithArticle(title)} will be switched to a default type.`,
      // `cancel` only means the left button.
      cancel: {
        text: '💥 Delete',
        onPress: () => {
          Analytics.logEvent('touch_editAccountTypes_confirmDeleteAccountType', {accountTypeID})
          void save(Database.setAccountTypeDetails(accountTypeID, null))
        },
      },
      confirm: {text: 'Cancel'},
    })
  }

  return (
    <ScreenContainer title="Account Types" scroller={scroller} wait={[types, passcodes]}>
      <SectionHeading isFirst>Edit which account types users can be</SectionHeading>
      <Text style={Style.get('subheaderText')}>
        When new users join your app, they select an account type. This affects their default portal configuration and
        also lets you send notifications to specific account types.
      </Text>
      {entries.map(([type, details]) => (
        <View key={type} onLayout={({nativeEvent}) => scrollToNew(type, nativeEvent.layout.y)}>
          <AccountType
            type={type}
            details={details}
            accountTypes={types.value ?? {}}
            storedPasscode={passcodes.value?.[type]?.lockedPasscode}
            mayEditSecurity={mayEditSecurity}
            isConnected={isConnected}
            onDelete={() => remove(type)}
          />
        </View>
      ))}
      {isAdding ? (
        <View onLayout={({nativeEvent}) => scroller.current?.scrollTo({y: nativeEvent.layout.y})}>
          <SectionHeading>Select an account type template to add</SectionHeading>
          <Text style={Style.get('subheaderText')}>You can fully customize it once you've added it.</Text>
          <View style={styles.templates}>
            {templates.map(template => (
              <View key={template.key} style={styles.template}>
                <AccountTypeButton
                  type={template.key}
                  backgroundColor="white"
                  iconColor={Glob.get('gray')}
                  textColor={Glob.get('gray')}
                  // Otherwise the buttons would be dimmed, since none is selected.
                  outlineSelection
                  onPress={() => add(template)}
                />
              </View>
            ))}
          </View>
        </View>
      ) : (
        <Button text="+ New Account Type" style={styles.add} onPress={() => setIsAdding(true)} />
      )}
    </ScreenContainer>
  )
}

const styles = StyleSheet.create({
  add: {marginTop: 20},
  templates: {flexDirection: 'row', flexWrap: 'wrap', marginTop: 16},
  template: {width: '25%', alignItems: 'center', marginBottom: 14},
})
