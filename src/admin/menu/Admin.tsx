import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {headingColorOnWhite} from '#/ui/appColors'
import {FoldingCard} from '#/ui/FoldingCard'
import {Icon} from '#/ui/icons/Icon'
import {Lottie} from '#/ui/Lottie'
import {useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SettingsItem} from '#/ui/SettingsItem'
import {Text} from '#/ui/Text'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {useScreenView} from '#/ui/useScreenView'
import {WFLogoIcon} from '#/ui/WFLogoIcon'
import {build} from '#build/build'
import adminHeader from '#resources/animations/adminHeader.json'
import {helpSection, moreSection} from './helpSections'
import {analyticsSection, type MenuRow, privilegeSections, schoolSection} from './sections'
import {usePaymentSetup, useSchoolConnection} from './states'

/** The admin menu, with a row for everything that the admin may do. */
export function Admin({navigation, route}: ScreenProps<'admin'>) {
  const {adminPrivileges: privileges = [], turnOffAdminPrivileges, checkRefresh, onUpdatePortal} = route?.params ?? {}
  const config = Rex.getConfig() ?? {}
  // Whether the user belongs to the platform's staff.
  const isSuperAdmin = Database.userIsSuperAdmin()

  const {value: metadata} = useRead(Database.fetchAppMetadata, [])
  const {value: edition} = useRead(Database.fetchPrimaryMetaApp, [])
  const {payments, checkPayments} = usePaymentSetup()
  // The payment account may have been set up on a screen that was opened from this menu.
  useOnRefocus(() => {
    if (payments !== 'DONE') checkPayments()
  })
  const canEditScreens = privileges.includes('EditAllPortals')
  // `formsExist` tells whether any form was ever answered.
  const forms = useRead(async () => canEditScreens && Database.formsExist(), [canEditScreens])
  // If reading fails, the row "Form responses" is shown anyway, and its screen reports the error.
  const hasForms = forms.value ?? Boolean(forms.failure)
  const canSendNotifications = privileges.includes('PushNotifications')
  const {value: events} = useLive(
    show => (canSendNotifications ? Database.subscribeToScheduledEvents(show) : undefined),
    [canSendNotifications],
  )
  const {school, checkSchool} = useSchoolConnection()
  const scheduledCount = Object.values(events ?? {}).filter(({type}) => type === 'notification').length
  const isCreator = Boolean(metadata?.creator) && metadata?.creator === Firebase.getUserID()
  // The editions for Montessori schools and for other schools.
  const isSchool = edition?.key === 'lindenleaf' || edition?.key === 'rirurivi12'

  const [tutorialTask, setTutorialTask] = useState(() => Rex.getSessionMemory('currentTutorialTask'))
  const readTutorialTask = () => setTutorialTask(Rex.getSessionMemory('currentTutorialTask'))

  useScreenView('admin', {tutorialTask: 'viewAdmin', details: {adminPrivileges: privileges}})

  const open = ({onPress, screen, params, endsGuidance}: MenuRow) => {
    if (onPress) return onPress()
    if (endsGuidance) {
      Rex.setSessionMemory('currentTutorialTask', null)
      setTutorialTask(null)
      Analytics.logEvent('touch_admin_item', {screen})
    } else if (screen === 'wfAllChildren') Analytics.logEvent('touch_admin_wfAllChildren')
    // Only rows that belong to a privilege have `endsGuidance`. Their screens get two callbacks: `checkRefresh` reloads
    // the home screen, and `onUpdatePortal` the app's list of screens.
    // TypeScript can't match `screen` with `params`, so `screen` is cast to one of the routes.
    navigation.push(screen as 'editAllPortals', {...(endsGuidance && {checkRefresh, onUpdatePortal}), ...params})
  }

  const facts = {privileges, config, isSuperAdmin, payments, checkPayments, school, hasForms, scheduledCount}
  const viewer = {isSchool, isCreator, isSuperAdmin}
  const sections = [
    ...analyticsSection(facts),
    ...privilegeSections(facts),
    ...schoolSection(facts, checkSchool),
    helpSection(viewer, readTutorialTask),
    moreSection(viewer, turnOffAdminPrivileges),
  ]

  return (
    <ScreenContainer
      title="Superpowers"
      help={{
        title: 'Your Superpowers',
        message: 'This screen gives you all the tools you need to manage your app and engage your community!',
        url: build.adminHelpVideoURL,
      }}
    >
      <Lottie source={adminHeader} autoPlay style={styles.picture} />
      <Text style={[styles.title, {color: headingColorOnWhite()}]}>Administrative Superpowers</Text>
      <Text style={styles.about}>All your special admin privileges to help you manage and engage your community.</Text>
      <View style={styles.divider} />
      {sections.map(({title, rows}) => (
        <FoldingCard key={title} title={title} arrowDirection="right" startOpen>
          <View>
            {rows.map((row, index) => (
              <SettingsItem
                // Loading rows have no text.
                key={row.text || `loading ${index}`}
                text={row.text}
                icon={<RowIcon icon={row.icon} />}
                isLoading={row.isLoading}
                isNew={row.isNew}
                isWrenfield={row.isWrenfield}
                showNotification={
                  row.isHighlighted || (row.tutorialKey !== undefined && row.tutorialKey === tutorialTask?.privilege)
                }
                onPress={() => open(row)}
              />
            ))}
          </View>
        </FoldingCard>
      ))}
    </ScreenContainer>
  )
}

const RowIcon = ({icon: {iconSet, iconName}}: Pick<MenuRow, 'icon'>) =>
  iconSet === 'Wrenfield' ? (
    <WFLogoIcon size={22} color={Glob.get('gray')} />
  ) : (
    <Icon set={iconSet} name={iconName} size={22} color={Glob.get('gray')} />
  )

const {width, height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  picture: {width, height: height / 4, alignSelf: 'center'},
  title: {fontSize: 22, fontWeight: 'bold', textAlign: 'center', marginTop: 10},
  about: {fontSize: 15, textAlign: 'center', marginTop: 6, color: Glob.get('gray')},
  divider: {height: 1, marginVertical: 18, backgroundColor: Glob.get('very light gray')},
})
