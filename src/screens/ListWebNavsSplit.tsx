import {useState} from 'react'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {ButtonSwitches} from '#/ui/ButtonSwitches'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {LinkRows, type Links} from './LinkRows'
import {type LinkScreenProps, useLinkScreen} from './useLinkScreen'

/** Two lists of links, selected with a switch. */
export function ListWebNavsSplit(props: LinkScreenProps) {
  const {name, title} = useLinkScreen(props)
  const tabs = useRead(async () => {
    const lists = name ? await Database.fetchValueOnce<Record<string, Links>>(`content/${name}`) : null
    return Object.keys(lists ?? {})
  }, [name])
  // `count` changes with every tap, so that tapping the selected tab reloads its list.
  const [selection, setSelection] = useState({tab: 0, count: 0})
  const tabName = tabs.value?.[selection.tab]
  const links = useRead(async () => {
    if (!tabs.value?.length) return null
    const loadedLinks =
      tabName === undefined ? null : await Database.fetchValueOnce<Links>(`content/${name}/${tabName}`)
    Analytics.logEvent(`touch_${name}_tab${selection.tab}`)
    return loadedLinks
  }, [name, tabs.value, tabName, selection])

  const selectTab = (tab: number) => () => setSelection({tab, count: selection.count + 1})
  const [left, right] = tabs.value ?? []
  return (
    // `isLoading: false` keeps the switch visible while a list loads.
    <ScreenContainer title={title} wait={[tabs, {...links, isLoading: false}]}>
      {left === undefined ? null : (
        <>
          <ButtonSwitches leftOption={left} rightOption={right} leftAction={selectTab(0)} rightAction={selectTab(1)} />
          <LinkRows links={links.value} />
        </>
      )}
    </ScreenContainer>
  )
}
