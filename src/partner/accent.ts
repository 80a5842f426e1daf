import {Rex} from '#/services/Rex'

/** The app's own colour for what can be tapped. */
export const accent = () => Rex.getConfig()?.colors?.button || '#337b91'
