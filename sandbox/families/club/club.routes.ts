/*
 * Serves clubs and the declarations with which their founders present them. Clubs are linked to
 * gamers by founderId, and a declaration belongs to whoever founded its club. Writing passes
 * through checks of identity and ownership before the content is read and stored. The public list
 * shows approved declarations only, whereas founders can read their own in whatever state it is,
 * with the reason for a rejection.
 */
import type { ClubApi, ClubDeclarationCard, DeclarationContent, DwClub } from '../../../src/api/club'
import type { Input } from '../../input'
import { limitedText, mustStorageKey } from '../../limits'
import { checkRealName } from '../../market/eligibility'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { mustGame } from '../../world/games'
import type { Club, Declaration } from './declarations'

/**
 * Copies just these four fields, so the club's founder and game ids don't reach the app.
 */
const toClub = ({ clubId, clubName, clubAvatar, clubLevel }: Club): DwClub => ({
  clubId,
  clubName,
  clubAvatar,
  clubLevel,
})

/**
 * Fields are read from top to bottom, so with several missing, the message names the first one.
 */
const readContent = (input: Input<DeclarationContent>): DeclarationContent => ({
  declaration: limitedText(input.must('declaration', '请输入俱乐部简介'), 100),
  presidentContactImg: mustStorageKey(input.must('presidentContactImg', '请上传会长联系方式')),
  clubContactImg: mustStorageKey(input.must('clubContactImg', '请上传俱乐部群聊')),
})

/** The partner's clubs and their founders' declarations. */
export default serve<ClubApi>(({ world }) => {
  const { all: clubs, declarations } = world.clubs

  // A gamer without a linked club account is refused, while a linked one who founded nothing gets
  // an empty list. Callers can thus tell the two apart.
  function foundedBy({ gamerId }: Gamer) {
    if (!world.accounts.get(gamerId)?.linkedAccounts.club)
      throw new Refusal('gamer.gamerNotBindDW', '请先绑定Dorwane账号')
    return clubs.filter(club => club.founderId === gamerId)
  }
  // The checks run in a fixed order that decides which message appears: real name, then linked
  // account, then founder.
  function mustDeclareFor(me: Gamer, clubId: string) {
    checkRealName(world, me.gamerId)
    // The search is limited to the caller's own clubs, so another founder's club and an unknown id
    // lead to the same refusal.
    const club = foundedBy(me).find(one => one.clubId === clubId)
    if (!club) throw new Refusal('club.notFounder', '未检测到您的创始人身份')
    return club
  }
  function mustOwn({ gamerId }: Gamer, declarationId: string) {
    const declaration = declarations.must(declarationId)
    // Ownership is read from the club's founder, as the declaration itself is not asked for an
    // author.
    if (declaration.club.founderId !== gamerId) throw new Refusal('unauthorized', '无操作权限')
    return declaration
  }
  function toCard({ club, content }: Declaration): ClubDeclarationCard {
    // The founder has to exist among the gamers. Avatar and name come from the current profile, so
    // a card follows later changes to it.
    const { avatar, nickName } = world.gamers.get(club.founderId)!
    return { ...toClub(club), ...content, avatar, name: nickName }
  }

  return {
    'POST /club/getGamerDwClubs': ({ me, input }) => {
      // The result is not used: the call is there to check the input, and MASTER is the one
      // accepted value.
      input.oneOf('clubType', ['MASTER'])
      const { gameId } = mustGame(world, input.must('gameId', '请选择游戏'))
      return foundedBy(me)
        .filter(club => club.gameId === gameId)
        .map(toClub)
    },

    'POST /clubDeclaration/pagedQueryClubDeclarations': {
      public({ input }) {
        const { gameId } = mustGame(world, input.must('gameId', '请选择游戏'))
        // Approval alone isn't enough: a declaration also disappears once its founder's account is
        // closed.
        const shown = declarations.all.filter(
          ({ club, status }) =>
            club.gameId === gameId && status === 'APPROVE' && !world.closedAccounts.has(club.founderId),
        )
        // Latest sent first. The array sorted here is the new one from the filter, so the stored
        // order isn't touched.
        return paged(
          input,
          shown.sort((a, b) => b.sentAt - a.sentAt),
          'declarationId',
          toCard,
        )
      },
    },
    'GET /clubDeclaration/getMyClubDeclaration/:gameId': ({ me, input }) => {
      const mine = declarations.of(me.gamerId, input.must('gameId'))
      // Having no declaration for the game is a normal case and gives an empty answer, not a
      // refusal.
      if (!mine) return undefined
      return {
        ...mine.content,
        declarationId: mine.declarationId,
        auditStatus: mine.status,
        rejectReason: mine.rejectReason,
      }
    },

    'POST /clubDeclaration/createClubDeclaration': ({ me, input }) => {
      // The arguments are evaluated in order, so the founder is checked before the content, and
      // nothing is created unless both pass.
      declarations.create(mustDeclareFor(me, input.must('clubId', '请选择俱乐部')), readContent(input))
    },
    'POST /clubDeclaration/updateClubDeclaration': ({ me, input }) => {
      const declaration = mustOwn(me, input.must('declarationId'))
      // An update may name a different club, so two checks are needed: the caller must own the
      // declaration and also be the founder of the club that it moves to. Deleting asks for the
      // first alone.
      declarations.update(declaration, mustDeclareFor(me, input.must('clubId', '请选择俱乐部')), readContent(input))
    },
    'POST /clubDeclaration/deleteClubDeclaration': ({ me, input }) =>
      declarations.remove(mustOwn(me, input.must('declarationId'))),
  }
})
