import {useState} from 'react'
import {RefusedError} from '#/core/outcomes'
import type {Child, Classroom} from '#/core/partnerRecords'
import {Rex} from '#/services/Rex'
import {useRead} from '#/ui/reading'
import {isSchoolConnected, ownChildren, ownClassrooms, schoolChildren, schoolClassrooms} from './connectedSchool'

type SchoolData = {childrenByID: Record<string, Child | undefined>; classrooms: Record<string, Classroom | undefined>}

type Options = {
  /** The viewer is a payer, who may only see their own children. */
  isPayer?: boolean
  /** Reads all children even without a `childID`, to choose from them. */
  needsAll?: boolean
}

/**
 * The child that a payment is for, with the classrooms of the connected school. `child` is undefined if there is
 * no such child, or if the school refuses access.
 */
export function useTaggedChild(childID?: string | number, {isPayer = false, needsAll = false}: Options = {}) {
  const [schoolData, setSchoolData] = useState<SchoolData>({childrenByID: {}, classrooms: {}})
  const isNeeded = Boolean(Rex.getConfig()?.wrenfieldIntegrationEnabled && (childID || needsAll))

  const {isLoading, failure, refetch} = useRead(async () => {
    if (!isNeeded) return
    try {
      if (!(await isSchoolConnected())) return
      const childrenByID = await (isPayer ? ownChildren() : schoolChildren())
      setSchoolData(({classrooms}) => ({childrenByID, classrooms}))
      if (!childrenByID[childID ?? '']?.classroom_ids?.length) return
      const classrooms = await (isPayer ? ownClassrooms() : schoolClassrooms())
      setSchoolData({childrenByID, classrooms})
    } catch (error) {
      if (!(error instanceof RefusedError)) throw error
      console.log('Error fetching the child of a payment:', error)
    }
  }, [childID, isNeeded, isPayer])
  return {
    ...schoolData,
    child: schoolData.childrenByID[childID ?? ''],
    isLoading: isNeeded && isLoading,
    // Without a `childID`, the screen only lets an admin choose a child. If the children can't be read, it leaves out
    // this choice, and shows no error.
    failure: childID ? failure : undefined,
    refetch,
  }
}
