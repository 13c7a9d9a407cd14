import { shallowReactive } from 'vue'
import type { ShareData } from '@/mixins/basics'

/** Sets the sheet up for one opening. Everything but `close` answers the chain. */
export interface ShareChain {
  setShareData(data: ShareData): ShareChain
  setAppeal(show: boolean, callback?: () => void): ShareChain
  setEdit(show: boolean, callback?: () => void): ShareChain
  setDelete(show: boolean, callback?: () => void): ShareChain
  setBlock(show: boolean, callback?: () => void): ShareChain
  open(): ShareChain
  close(): void
}

interface Item { show: boolean; run: () => void }
interface Settings { shareMeta: ShareData | undefined; appeal: Item; edit: Item; delete: Item; block: Item }

const off: Item = { show: false, run() {} }
const atRest = (): Settings => ({ shareMeta: undefined, appeal: off, edit: off, delete: off, block: off })

/** What the chain sets, until the sheet closes: one sheet serves many cards in turn. */
export function shareChain(sheet: { open: () => void; closed: () => void }) {
  const settings = shallowReactive(atRest())
  const set = (item: Exclude<keyof Settings, 'shareMeta'>) => (show: boolean, run = off.run) => {
    settings[item] = { show, run }
    return chain
  }
  const chain: ShareChain = {
    setShareData(data) {
      settings.shareMeta = data
      return chain
    },
    setAppeal: set('appeal'),
    setEdit: set('edit'),
    setDelete: set('delete'),
    setBlock: set('block'),
    open() {
      sheet.open()
      return chain
    },
    close() {
      Object.assign(settings, atRest())
      sheet.closed()
    },
  }
  return { chain, settings }
}
