/** Status of an app's connection to the school service. */
export const wfIntegrationStatuses = {
  NOT_CONNECTED: 'NOT_CONNECTED',
  NO_INVITATION_ACCEPTED: 'NO_INVITATION_ACCEPTED',
  CONNECTED: 'CONNECTED',
} as const

/** Type and id of the scheduled event that relays the partner's announcements. */
export const wfAnnouncementListenerEventKey = 'WFAnnouncementListener'
