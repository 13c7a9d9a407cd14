import type { TitleRecord } from '@/api/gamerTitle'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The user now wears this title, or no longer does: see `isShow`. */
    titleUpdated: (title: TitleRecord) => void
  }
}
