import {useState} from 'react'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {ButtonSwitches} from '#/ui/ButtonSwitches'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {LinkRows, type Links} from './LinkRows'
import {type LinkScreenProps, useLinkScreen} from './useLinkScreen'

/** Two lists of links, selected with a switch. */
export function ListWebNavsSplit(opened: LinkScreenProps) {
  const {name, title} = useLinkScreen(opened)
  const tabs = useRead(
    async () => Object.keys((await Database.fetchValueOnce<Record<string, Links>>(`content/${name}`)) ?? {}),
    [name],
  )
  // `count` makes every press reload the list, even if its tab is already selected.
  const [press, setPress] = useState({tab: 0, count: 0})
  const chosen = tabs.value?.[press.tab]
  const links = useRead(async () => {
    if (!tabs.value?.length) return null
    const found = chosen === undefined ? null : await Database.fetchValueOnce<Links>(`content/${name}/${chosen}`)
    Analytics.logEvent(`touch_${name}_tab${press.tab}`)
    return found
  }, [name, tabs.value, chosen, press])

  const show = (tab: number) => () => setPress({tab, count: press.count + 1})
  const [left, right] = tabs.value ?? []
  return (
    <ScreenContainer title={title} wait={[tabs, {...links, isLoading: false}]}>
      {left === undefined ? null : (
        <>
          <ButtonSwitches leftOption={left} rightOption={right} leftAction={show(0)} rightAction={show(1)} />
          <LinkRows links={links.value} />
        </>
      )}
    </ScreenContainer>
  )
}
