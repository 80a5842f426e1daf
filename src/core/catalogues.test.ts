import {getBuiltInAccountType, getBuiltInAccountTypes} from './accountTypes'
import {getAllCommunityTypes, getCommunityType} from './communityTypes'
import {portalTypeToDetails} from './portalTypes'

test('known types are found, and unknown ones get a fallback', () => {
  expect(getBuiltInAccountType('aCaddie').buttonText).toBe('A Caddie')
  for (const key of ['-Nx7pushkey', 'toString', undefined]) {
    expect(getBuiltInAccountType(key)).toMatchObject({buttonText: 'Other', iconName: 'person'})
    expect(getCommunityType(key)).toMatchObject({key: 'other', userTypes: ['member', 'visitor']})
    expect(portalTypeToDetails(key)).toMatchObject({name: 'Unknown', nameVerb: 'Unknown', icon: 'web', explanation: ''})
  }
  expect(portalTypeToDetails('native').nameVerb).toBe('Other')
})

test('keys are unique', () => {
  for (const list of [getBuiltInAccountTypes(), getAllCommunityTypes()]) {
    expect(new Set(list.map(({key}) => key)).size).toBe(list.length)
  }
})
