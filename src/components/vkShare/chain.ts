import { shallowReactive } from 'vue'
import type { ShareData } from '@/mixins/basics'

/** Gets a `close` that ends this opening of the sheet and no later one, for answers that take their time. */
type OnTap = (close: () => void) => void

/** Sets the sheet up for one opening. Everything but `close` answers the chain. */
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
const atRest = (): Settings => ({ shareMeta: undefined, appeal: off, edit: off, delete: off, block: off })

/** What the chain sets, until the sheet closes: one sheet serves many cards in turn. */
export function shareChain(sheet: { open: () => void; closed: () => void }) {
  const settings = shallowReactive(atRest())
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
      Object.assign(settings, atRest())
      sheet.closed()
    },
  }
  return { chain, settings, closer }
}
