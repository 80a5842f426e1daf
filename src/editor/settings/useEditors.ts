import {useState} from 'react'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useLive} from '#/ui/reading'
import {save} from '#/ui/save'

/**
 * The members who may edit a screen, and the state of the sheet in which they are selected. A new screen has no such
 * members until it is stored.
 */
export function useEditors(portalID?: string) {
  const {value} = useLive(
    show => (portalID ? Database.subscribeToPortalEditors(portalID, show) : undefined),
    [portalID],
  )
  const [isOpen, setIsOpen] = useState(false)
  const [isSaved, setIsSaved] = useState(false)
  const selected = value ?? {}

  const toggle = async (user: string) => {
    if (!portalID) return
    const isAdded = !selected[user]
    Analytics.logEvent(`touch_editPortal_${isAdded ? 'add' : 'remove'}PortalEditor`, {portalID, user})
    if (await save(Database.setPortalEditor(portalID, user, isAdded || null))) setIsSaved(true)
  }
  return {selected, toggle, isOpen, setIsOpen, isSaved}
}

export type Editors = ReturnType<typeof useEditors>
