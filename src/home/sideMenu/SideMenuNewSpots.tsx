import {iconIDs} from '#/core/icons'
import type {Navigation} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {build} from '#build/build'

type Props = {appsJoined: string[]; fullName: string; canMakeApps: boolean; closeAndPush: Navigation['push']}

/** Buttons for joining or creating another app. Texts for members call apps "spots". */
export const SideMenuNewSpots = ({appsJoined, fullName, canMakeApps, closeAndPush}: Props) => (
  <>
    <Button
      text={Glob.get('appIsRidgecombe') ? `Join ${build.ridgecombeProgramName}` : 'Join another spot'}
      icon="plus"
      color={Glob.get('primaryColor')}
      textStyle={{fontWeight: 'bold'}}
      onPress={() => {
        Analytics.logEvent('touch_rootMenu_joinSpot')
        closeAndPush('vantiloJoin', {navigatedFromProfile: true, fullName, appsJoined})
      }}
    />
    {build.slug === 'lindenleaf' ? (
      <>
        <Button
          text="Add a new school"
          icon="building"
          color={Glob.get('vantiloYellow')}
          textStyle={boldInPrimary}
          onPress={() => {
            Analytics.logEvent('touch_rootMenu_addNewSchool')
            closeAndPush('webNav', {title: 'Add Your School', url: Glob.get('formRequestLindenleafApp')})
          }}
        />
        <Button
          // A less tall button with a smaller label.
          flat
          text="What's a Montessori school app?"
          icon={iconIDs['question-circle']}
          color="#fff8c2"
          textStyle={boldInPrimary}
          onPress={() => {
            Analytics.logEvent('touch_rootMenu_whatIsASchoolApp')
            closeAndPush('webNav', {title: 'Vantilo School Apps', url: build.lindenleafExplainerVideoURL})
          }}
        />
      </>
    ) : null}
    {canMakeApps ? (
      <Button
        text="Make a new spot"
        icon={iconIDs['square-edit-outline']}
        color={Glob.get('vantiloYellow')}
        textStyle={boldInPrimary}
        onPress={() => {
          Analytics.logEvent('touch_rootMenu_makeAnAppBigButton')
          closeAndPush('vantiloCreateType', {navigatedFromProfile: true, fullName})
        }}
      />
    ) : null}
  </>
)

const boldInPrimary = {fontWeight: 'bold', color: Glob.get('primaryColor')} as const
