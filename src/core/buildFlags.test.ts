import {buildFlags} from './buildFlags'

test.each([
  ['vantilo', undefined, true],
  ['davevarazarer', undefined, true],
  ['lindenleaf', 'lindenleaf', true],
  ['ridgecombe', undefined, false],
])('build "%s" of edition %s contains many apps: %s', (slug, metaAppID, hasManyApps) => {
  const backend = {projectId: 'p', productionProjectId: 'p'}
  expect(buildFlags({slug, metaAppID, backend}).appIsVantilolike).toBe(hasManyApps)
})
