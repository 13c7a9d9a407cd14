import type { DeclarationContent, DwClub } from '../../../src/api/club'
import type { AuditStatus } from '../../../src/api/skillsrvApply'
import { mustExist, Refusal } from '../../reply'
import type { World } from '../../world'

export interface Club extends DwClub {
  gameId: string
  founderId: string
}

export interface Declaration {
  declarationId: string
  club: Club
  content: DeclarationContent
  status: AuditStatus
  rejectReason?: string
  sentAt: number
}

/** One declaration for each founder and game. Whatever is written or changed stays hidden until staff approve it. */
export function createDeclarations(clock: World['clock']) {
  const all: Declaration[] = []
  let lastId = 8000

  const of = (gamerId: string, gameId: string) =>
    all.find(({ club }) => club.founderId === gamerId && club.gameId === gameId)
  const must = (id: string) =>
    mustExist(
      all.find(one => one.declarationId === id),
      '宣言不存在或已被删除',
    )

  function mustBeReviewed({ status }: Declaration) {
    if (status === 'PENDING') throw new Refusal('clubDeclaration.pending', '宣言正在审核中，请耐心等待')
  }
  function review(declaration: Declaration, status: AuditStatus, rejectReason?: string) {
    if (declaration.status !== 'PENDING') throw new Refusal('clubDeclaration.reviewed', '宣言已审核')
    Object.assign(declaration, { status, rejectReason })
  }

  return {
    all,
    of,
    must,
    create(club: Club, content: DeclarationContent) {
      if (of(club.founderId, club.gameId)) throw new Refusal('clubDeclaration.exists', '您已发布过该游戏的俱乐部宣言')
      const declaration: Declaration = {
        declarationId: String(++lastId),
        club,
        content,
        status: 'PENDING',
        sentAt: clock.now(),
      }
      all.push(declaration)
      return declaration
    },
    update(declaration: Declaration, club: Club, content: DeclarationContent) {
      mustBeReviewed(declaration)
      if (club.gameId !== declaration.club.gameId) throw new Refusal('param.error', '俱乐部不属于该游戏')
      Object.assign(declaration, { club, content, status: 'PENDING', rejectReason: undefined, sentAt: clock.now() })
    },
    remove(declaration: Declaration) {
      mustBeReviewed(declaration)
      all.splice(all.indexOf(declaration), 1)
    },
    approve: (declaration: Declaration) => review(declaration, 'APPROVE'),
    reject: (declaration: Declaration, reason: string) => review(declaration, 'REJECT', reason),
  }
}

export type Declarations = ReturnType<typeof createDeclarations>
