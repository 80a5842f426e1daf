import {useState} from 'react'
import type {ScreenProps} from '#/core/routes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {Text} from '#/ui/Text'
import {useWhen} from '#/ui/useWhen'
import type {Content, Draft} from './draft'
import {ScreenEditor} from './ScreenEditor'
import {TypeChooser} from './TypeChooser'

/** Creates a new screen of the app, or edits an existing one. */
export function EditPortal({route}: ScreenProps<'editPortal'>) {
  const {portalMetadata, onUpdatePortal} = route?.params ?? {}
  const navName = portalMetadata?.navName
  const stored = useRead(async () => (navName ? readDraft(navName) : null), [navName])
  const [newDraft, setNewDraft] = useState<Draft | null>(null)
  useWhen(!navName, () => Analytics.logEvent('view_editPortal', {isNew: true}))

  const draft = navName ? stored.value : newDraft
  if (draft) return <ScreenEditor stored={draft} onStored={() => onUpdatePortal?.()} />
  if (!navName) return <TypeChooser onBegin={setNewDraft} />
  return (
    <ScreenContainer title="Edit Screen" wait={stored}>
      <Text style={{fontSize: 16}}>This screen doesn't exist any more.</Text>
    </ScreenContainer>
  )
}

async function readDraft(navName: string): Promise<Draft | null> {
  const [metadata, content] = await Promise.all([
    Database.getPortalMetadata(navName),
    // "New" stands for the current database layout, not for a new screen.
    Database.getPortalContentNew<Content>(navName),
  ])
  if (!metadata) return null
  Analytics.logEvent('view_editPortal', {key: navName, title: metadata.txtName, isNew: false})
  return {
    navName,
    metadata: {...metadata, icon: metadata.icon || metadata.imgName},
    content: content ? {...content, backgroundColor: content.backgroundColor || '#ffffff'} : {},
  }
}
