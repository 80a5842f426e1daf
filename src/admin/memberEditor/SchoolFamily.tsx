import {View} from 'react-native'
import {RefusedError} from '#/core/outcomes'
import {schoolChildren, schoolClassrooms} from '#/people/connectedSchool'
import {ChildCard} from '#/ui/ChildCard'
import {LoadingOrErrorView} from '#/ui/LoadingOrErrorView'
import {useRead} from '#/ui/reading'
import {SectionHeading} from '#/ui/SectionHeading'
import {Skeleton} from '#/ui/Skeleton'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {WFLogoIcon} from '#/ui/WFLogoIcon'

type Props = {wfUserID: string | number}

/** The member's children at the connected school. */
export function SchoolFamily({wfUserID}: Props) {
  const navigation = useNavigation()
  const allChildren = useRead(schoolChildren, [])
  const classrooms = useRead(schoolClassrooms, [])
  const isLoading = allChildren.isLoading || classrooms.isLoading
  const children = Object.values(allChildren.value ?? {}).filter(child => child?.parent_ids?.includes(Number(wfUserID)))
  // Not all admins who manage members have the privilege to see the school's children.
  if (allChildren.failure instanceof RefusedError) return null

  return (
    <>
      <View style={{flexDirection: 'row', alignItems: 'flex-end', gap: 8}}>
        <SectionHeading>Children</SectionHeading>
        <WFLogoIcon spinning={isLoading} />
      </View>
      {isLoading ? (
        <View aria-busy style={{gap: 12, marginTop: 12}}>
          <Skeleton width="100%" height={44} />
          <Skeleton width="100%" height={44} />
        </View>
      ) : allChildren.failure ? (
        // Shows the error, and a button to try again.
        <LoadingOrErrorView wait={allChildren} isInline />
      ) : children.length === 0 ? (
        <Text>No children linked to this account</Text>
      ) : (
        children.map(
          child =>
            child && (
              <ChildCard
                key={child.id}
                child={child}
                classrooms={classrooms.value}
                onPress={() =>
                  navigation.push('wfChildDetails', {
                    childID: child.id,
                    onUpdateChild: () => void allChildren.refetch(),
                  })
                }
              />
            ),
        )
      )}
    </>
  )
}
