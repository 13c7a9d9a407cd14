export interface Mention {
  /** A chat user id. */
  id: string
  /** The display name and a blank. */
  label: string
}

declare module '@/utils/bus' {
  interface BusEvents {
    /** The message tool's "提醒". Only the editor of the page on top takes it. */
    lang_tap_at_user: (mention: Mention) => void
  }
}
