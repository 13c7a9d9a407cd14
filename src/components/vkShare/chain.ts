import { shallowReactive } from 'vue'
import type { ShareData } from '@/mixins/basics'

/** Its `close` closes only this opening of the sheet, which matters after a slow request. */
type OnTap = (close: () => void) => void

/** Configures the sheet for one opening. Every method but `close` is chainable. */
export interface ShareChain {
  setShareData(data: ShareData): ShareChain
  setAppeal(show: boolean, callback?: OnTap): ShareChain
  setEdit(show: boolean, callback?: OnTap): ShareChain
  setDelete(show: boolean, callback?: OnTap): ShareChain
  setBlock(show: boolean, callback?: OnTap): ShareChain
  open(): ShareChain
  close(): void
}

interface Item {
  show: boolean
  run: () => void
}
interface Settings {
  shareMeta: ShareData | undefined
  appeal: Item
  edit: Item
  delete: Item
  block: Item
}

const off: Item = { show: false, run() {} }
const defaults = (): Settings => ({ shareMeta: undefined, appeal: off, edit: off, delete: off, block: off })

/** What the chain sets, until the sheet closes: one sheet serves many cards in turn. */
export function shareChain(sheet: { open: () => void; closed: () => void }) {
  const settings = shallowReactive(defaults())
  let opening = 0
  function closer() {
    const mine = opening
    return () => {
      if (mine === opening) chain.close()
    }
  }
  const set =
    (item: Exclude<keyof Settings, 'shareMeta'>) =>
    (show: boolean, onTap: OnTap = () => {}) => {
      settings[item] = { show, run: () => onTap(closer()) }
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
      opening++
      Object.assign(settings, defaults())
      sheet.closed()
    },
  }
  return { chain, settings, closer }
}
