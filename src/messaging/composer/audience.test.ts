import {type Audience, audienceSentence, choicesOf, countRecipients, permittedAudience} from './audience'

const school = {
  groups: {choir: {name: 'Choir'}, chess: {name: 'Chess'}, unlisted: {name: 'Unlisted'}, justAdded: {name: ''}},
  groupOrder: ['justAdded', 'chess', 'choir', 'gone'],
  accountTypes: {faculty: {title: 'Teacher'}, parent: {title: 'Parent'}, office: {title: 'Admin'}, plain: {}},
  legacyAccountTypes: [],
}
const members = {
  faculty: [{groups: {choir: true as const}, receiveTextMessages: true, receivePhoneCalls: true}, {}],
  parent: [{groups: {chess: true as const}, receivePhoneCalls: true}, {isInvitation: true}],
}
const methods = {pushNotification: true, email: false, textMessage: true, phoneCall: true}
const everybody: Audience = {accountTypes: [], groups: [], users: [], invitationStatus: 'all'}

type Privilege = Parameters<typeof choicesOf>[0]['privilege']

test.each<[privilege: Privilege, hasRestrictions: boolean, isRestricted: boolean, options: string]>([
  [true, true, false, 'faculty parent office plain | chess choir'],
  [undefined, false, false, 'faculty parent office plain | chess choir'],
  [undefined, true, true, 'faculty parent office plain | chess choir'],
  [{accountTypes: {parent: true, faculty: false}, groups: {choir: true}}, true, true, 'parent | choir'],
  // Staff have disabled restrictions in this app, so the stored ones don't apply.
  [{accountTypes: {parent: true}}, false, false, 'faculty parent office plain | chess choir'],
  [{accountTypes: {parent: true}, groups: {choir: false}}, true, true, 'parent | '],
])(
  'a sender with the privilege %j (restrictions enabled in the app: %s) is restricted: %s',
  (privilege, hasRestrictions, isRestricted, options) => {
    const choices = choicesOf({...school, privilege, granularSecurityEnabled: hasRestrictions})
    const keys = [choices.accountTypes, choices.groups].map(list => list.map(({key}) => key).join(' '))
    expect([choices.isRestricted, keys.join(' | ')]).toEqual([isRestricted, options])
  },
)

test('a selected group that was deleted still limits the recipients, and can be unselected', () => {
  const choices = choicesOf({...school, groups: null, privilege: true, selectedGroups: ['gone']})
  expect(choices).toMatchObject({appHasGroups: true, groups: [{key: 'gone', text: 'Unknown Group'}]})
})

test('a sender who may write only to one group reaches nobody after all groups were deleted', () => {
  const limited = {...school, groups: null, privilege: {groups: {choir: true}}}
  // `appHasGroups` must stay true for this sender. If it were false, the limit to groups would be ignored, and the
  // message would reach everybody.
  const hasGroups = (granularSecurityEnabled: boolean) => choicesOf({...limited, granularSecurityEnabled}).appHasGroups
  expect([hasGroups(true), hasGroups(false)]).toEqual([true, false])
})

test('a restricted sender’s limits also apply to messages that another admin has scheduled', () => {
  const restricted = {accountTypes: {parent: true}, groups: {choir: true}}
  const audience = {...everybody, accountTypes: ['faculty', 'parent'], groups: ['chess']}
  const permitted = {...everybody, accountTypes: ['parent']}
  const choices = (privilege: Privilege) => choicesOf({...school, privilege, granularSecurityEnabled: true})
  expect(permittedAudience(audience, choices(restricted))).toEqual(permitted)
  expect(permittedAudience(audience, choices(true))).toEqual(audience)
})

test.each<[audience: Partial<Audience>, limits: string, all: number, invited: number, byPhone: number]>([
  [{}, '', 4, 1, 2],
  [{accountTypes: ['parent']}, '', 4, 1, 2],
  [{accountTypes: ['parent', 'unknown']}, 'accountTypes', 2, 1, 1],
  [{}, 'accountTypes', 0, 0, 0],
  [{groups: ['choir', 'chess']}, 'groups', 2, 0, 2],
  [{}, 'groups', 0, 0, 0],
  [{}, 'groups (the app has none)', 4, 1, 2],
  [{accountTypes: ['parent'], groups: ['choir']}, 'accountTypes groups', 0, 0, 0],
  [{invitationStatus: 'current'}, '', 3, 0, 2],
  [{invitationStatus: 'invited'}, '', 1, 1, 0],
])('the selection %j with the enabled limits "%s" reaches %s members', (audience, enabled, all, invited, byPhone) => {
  const limits = {accountTypes: enabled.includes('accountTypes'), groups: enabled.includes('groups')}
  const selection = {audience: {...everybody, ...audience}, limits, appHasGroups: !enabled.includes('none')}
  expect(countRecipients(members, selection, methods)).toEqual({all, invited, byPhone})
})

test.each<[audience: Partial<Audience>, limits: string, sentence: string]>([
  [{}, '', 'all users'],
  [{invitationStatus: 'invited'}, '', 'all invited users'],
  [{groups: ['choir']}, 'accountTypes groups', 'no users'],
  [{accountTypes: ['office']}, 'accountTypes', 'any user who is an admin'],
  [{accountTypes: ['office', 'plain']}, 'accountTypes', 'any user who is an admin or a plain'],
  [{accountTypes: ['faculty', 'parent', 'office']}, 'accountTypes', 'any user who is a teacher, a parent, or an admin'],
  [{}, 'groups', 'any user who is in one of these groups: none'],
  [{}, 'groups (the app has none)', 'all users'],
  [
    {accountTypes: ['parent'], groups: ['choir', 'gone'], invitationStatus: 'invited'},
    'accountTypes groups',
    'any invited user who is a parent and who is also in one of these groups: Choir, Unknown Group',
  ],
])('the selection %j with the enabled limits "%s" is described as "%s"', (audience, enabled, sentence) => {
  const limits = {accountTypes: enabled.includes('accountTypes'), groups: enabled.includes('groups')}
  const choices = {...choicesOf({...school, privilege: true}), appHasGroups: !enabled.includes('none')}
  expect(audienceSentence({...everybody, ...audience}, limits, choices)).toBe(sentence)
})
