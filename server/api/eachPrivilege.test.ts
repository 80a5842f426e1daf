import {deepEqual} from 'node:assert/strict'
import {test} from 'node:test'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import {splitPath} from '../database/keys.ts'
import {Tree, writeOf} from '../database/tree.ts'
import type {Json} from '../records.ts'
import {compileRules} from '../rules/rules.ts'
import demo from '../seeds/demo.ts'
import {accounts, everyPrivilege, uidOf} from '../seeds/people.ts'
import {accessRules} from './accessRules.ts'
import {assignFeedsToScreens} from './feeds.ts'
import {inSchool} from './testSchool.ts'

const privileges = Object.keys(everyPrivilege) as PrivilegeKey[]
const {mayRead, mayWrite} = compileRules(accessRules.rules ?? null)
const {uid, email} = accounts.sam
const sam = {uid, email, claims: {email}}

/** For each privilege, the demo data in which Sam has only this one. */
const schools = privileges.map(privilege => {
  const tree = new Tree()
  tree.update({'/': demo.records})
  tree.update({
    [inSchool(`users/${uid}/privileges`)]: {[privilege]: true},
    [inSchool('userInvitations/users/ivy')]: {email: accounts.ivy.email},
    [inSchool('security/lockedPasscode')]: 'MAPLE',
  })
  // Stores which screen each feed belongs to. The access rules for feeds depend on that.
  assignFeedsToScreens(tree)
  return {privilege, tree}
})

test('each path can be read and written with exactly the expected privileges', () => {
  const dan = uidOf('dan')
  const defaultPortalPrivileges: PrivilegeKey[] = ['EditAllPortals', 'EditAccountTypes', 'EditDefaultPortals']
  const writes: [path: string, value: Json, privileges: PrivilegeKey[]][] = [
    [inSchool(`users/${dan}`), null, ['ManageUsers']],
    [inSchool(`users/${dan}/type`), 'student', ['ManageUsers']],
    [inSchool(`users/${dan}/privileges`), {Publish: true}, ['ManageUsers']],
    [inSchool(`users/${dan}/notifications/all/any`), {title: 'Hi'}, []],
    [`/memberDetails/MapleHollowSchool/${dan}/internalAdminNote`, 'Pays early', ['ManageUsers']],
    [inSchool('userInvitations/users/ivy/type'), 'student', ['ManageUsers']],
    [inSchool(`content/allPortals/admins/lunch/editors/${dan}`), true, ['ManageUsers']],
    [inSchool(`activityFeeds/parentsChat/subscribers/${dan}`), null, ['ManageUsers', 'EditAllPortals']],
    [inSchool('content/allPortals/content/lunch/title'), 'Food', ['EditAllPortals']],
    [inSchool('content/allPortals/metadata/lunch'), null, ['EditAllPortals']],
    [inSchool('content/bannerMessage/text'), 'Hi', ['HomeScreenBanner']],
    [inSchool('content/globalConfig/names/nickname'), 'Maple', ['GlobalConfig']],
    [inSchool('content/globalConfig/defaultPortalsConfig/userToTrack'), uid, ['EditDefaultPortals']],
    [inSchool('content/globalConfig/commerceEnabled'), true, []],
    [inSchool('content/defaultPortals/parent'), ['lunch'], defaultPortalPrivileges],
    [inSchool('userAccountConfig/accountTypes/parent/defaultPortals'), ['lunch'], defaultPortalPrivileges],
    [inSchool('userAccountConfig/accountTypes/parent/title'), 'Family', ['EditAccountTypes']],
    [inSchool('userAccountConfig/fields/phoneNumber/required'), 'perhaps', ['TextAndCall', 'GlobalConfig']],
    [inSchool('userGroups/all/choir/name'), 'Singers', ['EditUserGroups']],
    [inSchool('wfChildren/21/billingUserID'), dan, ['ManageUsers', 'Commerce']],
    [inSchool('security/lockedPasscode'), 'LEAF', ['Publish']],
    [inSchool('security/accountTypes/faculty/lockedPasscode'), 'LEAF', ['EditAccountTypes']],
    [inSchool('textsAndCalls/currentCredits'), 1_000_000, []],
    ['/appsMetadata/MapleHollowSchool/name', 'Maple', ['GlobalConfig']],
    ['/appsMetadata/MapleHollowSchool/public', false, ['Publish']],
    ['/appsMetadata/MapleHollowSchool/locked', true, ['Publish']],
    ['/appsMetadata/MapleHollowSchool/creator', uid, []],
  ]
  for (const [path, value, expected] of writes) {
    const permitted = schools.filter(({tree}) => {
      const changes = [writeOf(splitPath(path), value)]
      return mayWrite(sam, tree.root, tree.with(changes), changes, 0)
    })
    deepEqual(
      permitted.map(({privilege}) => privilege),
      expected,
      `writes ${path}`,
    )
  }

  const reads: [path: string, privileges: PrivilegeKey[]][] = [
    [inSchool('userInvitations'), ['ManageUsers']],
    ['/memberRecords/MapleHollowSchool', ['ManageUsers', 'Commerce']],
    ['/memberDetails/MapleHollowSchool', ['ManageUsers']],
    [inSchool('wfChildren'), ['ManageUsers', 'Commerce']],
    [inSchool('forms'), ['EditAllPortals']],
    [inSchool('notifications'), ['PushNotifications']],
    ['/scheduledEvents/MapleHollowSchool', ['ManageUsers', 'PushNotifications']],
    [inSchool('textsAndCalls'), ['TextAndCall']],
    [inSchool('security'), ['Publish']],
    [inSchool('security/accountTypes'), ['EditAccountTypes', 'Publish']],
    [inSchool(`users/${dan}`), []],
  ]
  for (const [path, expected] of reads) {
    const permitted = schools.filter(({tree}) => mayRead(sam, tree.root, splitPath(path), null))
    deepEqual(
      permitted.map(({privilege}) => privilege),
      expected,
      `reads ${path}`,
    )
  }
})
