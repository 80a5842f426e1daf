import type {PrivilegeKey} from '#/core/adminPrivileges'
import {type HomeBarState, homeBarSlotKind} from './homeBarSlotKind'

const admin: PrivilegeKey[] = ['Publish']

test.each<[string, Partial<HomeBarState>]>([
  ['admin', {adminPrivileges: admin, wfChildren: [1, 2], wfChildrenLoading: true}],
  ['nothing', {adminPrivileges: admin, customizing: true}],
  ['nothing', {wfChildren: [1, 2], wfChildrenLoading: true, customizing: true}],
  ['nothing', {adminPrivileges: false, wfChildren: []}],
  ['nothing', {}],
  ['loading', {wfChildren: [1], wfChildrenLoading: true}],
  ['children', {adminPrivileges: false, wfChildren: [1]}],
  ['children', {wfChildren: [], wfRefusal: 'Your account isn’t linked.'}],
])('the home bar shows "%s" for %j', (slot, home) => {
  expect(homeBarSlotKind({customizing: false, ...home})).toBe(slot)
})
