/** The chat's records, for everybody who speaks them. */
export type * from '@shell/chat/records'
