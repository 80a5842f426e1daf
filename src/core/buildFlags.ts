type Identity = {slug: string; metaAppID?: string; backend: {projectId: string; productionProjectId: string}}

/** Which build is running. */
export const buildFlags = ({slug, metaAppID, backend}: Identity) => ({
  metaAppID,
  appIsVantilo: slug === 'vantilo',
  /** Holds many apps; a build of one organisation doesn't. */
  appIsVantilolike: Boolean(metaAppID) || slug === 'vantilo' || slug === 'davevarazarer',
  appIsRidgecombe: slug === 'ridgecombe',
  appIsDevelopmentMode: backend.projectId !== backend.productionProjectId,
})
