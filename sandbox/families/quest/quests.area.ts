import { DAY, HOUR } from '../../clock'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { picture } from '../../world/random'
import { createQuests, type Quests } from './quests'
import type { Answer } from './records'
import { seedQuests } from './seeds'

declare module '../../world/area' {
  interface Areas {
    quests: Quests
  }
}

const FIRST = '20001'
const UNCLEAR = '截图里看不到游戏昵称，请重新截取完整的画面。'
const answer: Answer = { text: '按要求完成了，过程很顺利。', files: [], chosen: ['A'] }
const pictures: Answer = {
  text: '',
  files: [21, 22].map(seed => {
    const key = picture('photo', seed, 800, 600)
    return { fileName: `截图${seed}.jpg`, fileId: key, fileUrl: key }
  }),
  chosen: [],
}

/** The first account has claimed 4011 to 4014: one in progress, with a refused picture, a finished, an ended and a withdrawn one. */
function seedClaims(world: World, quests: Quests) {
  const { clock } = world
  const claim = (questId: string) => quests.claim({ world, gamerId: FIRST, platform: 'other' }, quests.must(questId))
  function pass(...itemIds: string[]) {
    for (const itemId of itemIds) {
      quests.submit(FIRST, itemId, answer)
      quests.approve(FIRST, itemId)
    }
    clock.advance(HOUR)
  }
  clock.past(9 * DAY, () => {
    claim('4012')
    pass('401211')
  })
  clock.past(6 * DAY, () => claim('4013'))
  clock.past(4 * DAY, () => claim('4014'))
  clock.past(2 * DAY, () => {
    claim('4011')
    pass('401111')
    quests.submit(FIRST, '401121', answer)
    quests.submit(FIRST, '401122', pictures)
    quests.reject(FIRST, '401122', UNCLEAR)
  })
  quests.must('4014').isTakenDown = true
}

/**
 * Staff review what a gamer handed in for an item. Both ids are in the page's address and the profile.
 *
 *   /sandbox/staff/questItem/<itemId>/approve   with the `gamerId`, and /reject also with a `reason`
 *   /sandbox/staff/quest/<questId>/takeDown
 */
export default defineArea('quests', world => {
  const quests = createQuests(world, seedQuests(world.clock.now()))
  world.staff.register('questItem', {
    approve: (itemId, input) => quests.approve(input.text('gamerId') || FIRST, itemId),
    reject: (itemId, input) =>
      quests.reject(
        input.text('gamerId') || FIRST,
        itemId,
        input.text('reason') || '内容不符合任务要求，请修改后重新提交。',
      ),
  })
  world.staff.register('quest', { takeDown: questId => void (quests.must(questId).isTakenDown = true) })
  seedClaims(world, quests)
  return quests
})
