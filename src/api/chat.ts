/** The chat's types, shared with the sandbox. */
export type * from '@shell/chat/records'
