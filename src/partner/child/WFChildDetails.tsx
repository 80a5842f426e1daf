import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {fullName, sortByName} from '#/core/names'
import type {Child} from '#/core/partnerRecords'
import type {ScreenProps} from '#/core/routes'
import {canManageMembers} from '#/people/canManageMembers'
import {schoolClassrooms} from '#/people/connectedSchool'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {NavBar} from '#/ui/NavBar'
import {NavBarButton} from '#/ui/NavBarButton'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {save} from '#/ui/save'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {BillingSection} from '../childBilling/BillingSection'
import {ChildHeader} from './ChildHeader'
import {ChildNotes} from './ChildNotes'
import {ChildNotLoaded} from './ChildNotLoaded'
import {ClassroomList} from './ClassroomList'
import {compareWithRecord} from './corrections'
import {EditingButtons} from './EditingButtons'
import {AdditionalInformation, BasicInformation, EnrollmentInformation} from './Information'
import {ParentList} from './ParentList'
import {useCorrections} from './useCorrections'

/** A child of the connected school, as admins see it: the record, which they can edit, and the billing. */
export function WFChildDetails({route}: ScreenProps<'wfChildDetails'>) {
  // `onUpdatePaymentProfile` is called when an admin has chosen who pays for the child.
  const {childID, onUpdateChild, onUpdatePaymentProfile} = route?.params ?? {}

  const reading = useRead(
    async () => (childID ? (await Database.wfFetchChildDetails(childID)).data : undefined),
    [childID],
  )
  const child = reading.value
  const classrooms = useRead(schoolClassrooms, [])
  const members = useRead(async () => sortByName((await Database.fetchAllUsers()) ?? [], fullName), [])
  const {corrections, newerTexts, ...editing} = useCorrections(child, reading.refetchSilently)
  useAskBeforeLeaving(Boolean(child && corrections && compareWithRecord(child, corrections).changed.length > 0))

  if (!child) return <ChildNotLoaded wait={reading} />

  const startEditing = () => {
    Analytics.logEvent('touch_wfChildDetails_startEditing')
    editing.begin()
  }
  const cancel = () => {
    Analytics.logEvent('touch_wfChildDetails_cancelEditing')
    editing.cancel()
    // An earlier save may have been stored even though its response was lost.
    void reading.refetchSilently()
  }
  const saveChild = async () => {
    const {changed, toSend, keptLabels} = compareWithRecord(child, corrections ?? {})
    Analytics.logEvent('touch_wfChildDetails_save', {
      fieldsModified: changed.join(','),
      fieldsModifiedCount: changed.length,
    })
    const isSaved = await save(editing.store(child.id, toSend), {
      // The corrections stay in the form. Only the record is read again, since others may have changed it.
      undo({ending}) {
        void reading.refetchSilently()
        // The corrections may have been stored although there was no response.
        if (ending === 'unknown') onUpdateChild?.()
      },
      title: 'Error',
      errorMessage: 'Failed to update child details. Please try again.',
    })
    if (!isSaved) return
    reading.setValue({...child, ...toSend})
    editing.end()
    // Also reads what colleagues have changed meanwhile.
    void reading.refetchSilently()
    onUpdateChild?.()
    if (keptLabels.length > 0) alertKeptFields(keptLabels)
  }

  const editedChild: Child = {...child, ...corrections}
  const onChange = corrections ? editing.change : undefined
  /**
   * Reads the record and the classrooms again. The parents are reloaded together with the record, the bills aren't.
   * Does nothing while the user is editing. `onRefresh` stays set meanwhile: removing it would mount the screen's
   * content again.
   */
  const refresh = async () => {
    if (!corrections) await Promise.all([reading.refetch(), classrooms.refetch()])
  }

  return (
    <ScreenContainer
      navbar={<ChildBar onEdit={corrections || !canManageMembers() ? undefined : startEditing} />}
      outerStyle={styles.page}
      top={<ChildHeader child={editedChild} onChange={onChange} style={styles.header} />}
      pinned={corrections ? <EditingButtons onCancel={cancel} onSave={saveChild} /> : null}
      onRefresh={refresh}
    >
      <ParentList childID={child.id} parentIDs={child.parent_ids} members={members} />
      {mayBill() ? (
        <BillingSection
          child={child}
          members={members}
          onUpdateChild={onUpdateChild}
          onUpdatePaymentProfile={onUpdatePaymentProfile}
        />
      ) : null}
      <ClassroomList ids={child.classroom_ids} classrooms={classrooms} />
      <BasicInformation child={editedChild} onChange={onChange} newerTexts={newerTexts} />
      {/* Only admins who manage members can read these details. Others would see empty cards instead. */}
      {canManageMembers() ? (
        <AdditionalInformation child={editedChild} onChange={onChange} newerTexts={newerTexts} />
      ) : null}
      <EnrollmentInformation child={child} />
      {canManageMembers() ? (
        <ChildNotes notes={editedChild.notes} newer={newerTexts.notes} onChange={onChange} />
      ) : null}
      {/* While the user is editing, the last fields can be scrolled above the keyboard. */}
      <View style={{height: corrections ? 400 : 24}} />
    </ScreenContainer>
  )
}

function mayBill() {
  const privileges = Rex.getSessionMemory('adminPrivileges') ?? []
  return (
    Boolean(Rex.getConfig()?.commerceBillingEnabled) &&
    privileges.includes('Commerce') &&
    privileges.includes('ManageUsers')
  )
}

const alertKeptFields = (fields: string[]) =>
  Util.alert(
    'Not everything was emptied',
    `Wrenfield keeps what a field held when it is emptied here: ${fields.join(', ')}. To change that, write something else, such as "None".`,
  )

const ChildBar = ({onEdit}: {onEdit?: () => void}) => (
  <NavBar
    text="Child Details"
    RightButton={onEdit ? <NavBarButton data={{icon: iconIDs.edit}} label="Edit" onPress={onEdit} /> : undefined}
  />
)

const styles = StyleSheet.create({
  page: {backgroundColor: palette.paleBackground},
  header: {paddingBottom: 10},
})
