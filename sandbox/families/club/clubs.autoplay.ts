import { STAFF_DELAY, type Player } from '../../autoplay'
import type { Declaration } from './declarations'

const ADVERT = /代练|外挂|https?:/i

/** Staff approve a declaration, unless it advertises. */
const player: Player = ({ world }) => {
  const { declarations } = world.clubs
  function review(declaration: Declaration) {
    if (!ADVERT.test(declaration.content.declaration)) return declarations.approve(declaration)
    declarations.reject(declaration, '宣言中不能出现代练、外挂或网址，请修改后重新提交。')
  }
  return () =>
    declarations.all
      .filter(({ status }) => status === 'PENDING')
      .map(declaration => ({ since: declaration.sentAt, delay: STAFF_DELAY, play: () => review(declaration) }))
}

export default player
