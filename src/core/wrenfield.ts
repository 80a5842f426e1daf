/** Status of an app's connection to the school service. */
export const wfIntegrationStatuses = {
  NOT_CONNECTED: 'NOT_CONNECTED',
  /** An admin has chosen the school, but the platform hasn't accepted the school's invitation to read its data yet. */
  NO_INVITATION_ACCEPTED: 'NO_INVITATION_ACCEPTED',
  CONNECTED: 'CONNECTED',
} as const

/**
 * Type and id of a record among an app's scheduled events. While it exists, the app's members are notified of their
 * school's announcements.
 */
export const announcementListenerEventID = 'WFAnnouncementListener'
