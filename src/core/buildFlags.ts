type Identity = {slug: string; metaAppID?: string; backend: {projectId: string; productionProjectId: string}}

/** Identifies the running build. */
export const buildFlags = ({slug, metaAppID, backend}: Identity) => ({
  metaAppID,
  appIsVantilo: slug === 'vantilo',
  /** The build contains many apps, not only the app of one organisation. */
  appIsVantilolike: Boolean(metaAppID) || slug === 'vantilo' || slug === 'davevarazarer',
  appIsRidgecombe: slug === 'ridgecombe',
  appIsDevelopmentMode: backend.projectId !== backend.productionProjectId,
})
