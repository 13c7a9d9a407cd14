import type { PostMediaInfo, PostRedPacketSetting } from '../../../src/api/post'
import type { Family } from '../../app'
import { readInput as input } from '../../input'
import { mustLogin, ok, Refusal } from '../../reply'
import { inputOf, type Input } from '../../input'
import type { World } from '../../world'
import type { Post } from '../../world/community'
import { createRedPacket, type RedPacket } from '../../world/community/redPackets'
import { ANSWER_TIME, topicsIn } from '../../world/community/posts'
import { topicFace } from '../../world/community/topics'
import { pay } from './coins'

const DAY = 24 * 60 * 60_000
const isRecord = (value: unknown): value is Record<string, unknown> =>
  !!value && typeof value === 'object' && !Array.isArray(value)
const refuse = (message: string): never => {
  throw new Refusal('param.error', message)
}

/** A text as it was typed: the blank after a topic belongs to it. */
function typed(asked: Input, name: string, most: number, complaint: string): string {
  const text = asked.all[name] ?? ''
  if (typeof text !== 'string') return refuse(`参数 ${name} 应为文字`)
  return Array.from(text).length > most ? refuse(complaint) : text
}

function mediaOf(asked: Input): Pick<Post, 'postImgs' | 'mediaInfo'> {
  const postImgs = asked.list('fileImgs')
  if (postImgs.length > 9) refuse('最多上传9张图片')
  const sent = asked.all.mediaInfo
  if (!isRecord(sent)) return { postImgs }
  const video = inputOf(sent)
  const source = video.text('source')
  if (source !== 'velt' && source !== 'bilibili') return refuse('不支持的视频')
  const [width, height, duration] = ['width', 'height', 'duration'].map(video.number)
  const mediaInfo: PostMediaInfo = {
    source,
    posterUrl: video.text('posterUrl'),
    videoUrl: video.text('videoUrl'),
    width,
    height,
    duration,
  }
  return { postImgs: [], mediaInfo }
}

/** A red packet, paid for; none when the author attached none. */
function redPacketOf(world: World, gamerId: string, id: string, sent: unknown): RedPacket | undefined {
  if (!isRecord(sent)) return undefined
  const asked = inputOf(sent)
  const [type, receiveType] = [asked.text('type'), asked.text('receiveType')]
  if ((type !== 'SQ' && type !== 'PT') || (receiveType !== 'PL' && receiveType !== 'DZ'))
    return refuse('红包类型不正确')
  const amount = asked.text(type === 'PT' ? 'unitAmount' : 'totalAmount')
  const quantity = asked.text('quantity')
  if (!/^\d{1,6}(\.\d{1,2})?$/.test(amount) || !Number(amount)) refuse('请输入正确金额')
  if (!/^[1-9]\d{0,2}$/.test(quantity)) refuse('请输入正确个数')
  const total = type === 'PT' ? Number(amount) * Number(quantity) : Number(amount)
  if (total * 100 < Number(quantity)) refuse('每个红包至少0.01V币')
  pay(world, gamerId, total)
  const setting: PostRedPacketSetting = {
    type,
    receiveType,
    quantity,
    unitAmount: type === 'PT' ? amount : '',
    totalAmount: type === 'SQ' ? amount : '',
  }
  return createRedPacket(Number(id), setting, Date.now() + DAY)
}

/** New posts and questions. They are on top of the lists at once. */
export const publish: Family = (api, { world }) => {
  const { community } = world
  let last = 900_000

  function draft(gamerId: string, asked: Input, dataType: Post['dataType']): Post {
    const content = typed(asked, 'content', 3000, '正文内容不能超过3000个字哦')
    const gameId = asked.text('gameId')
    if (gameId && !world.games.has(gameId)) refuse('游戏不存在')
    return {
      postId: String(++last),
      dataType,
      gamerId,
      gameId: gameId || undefined,
      title: typed(asked, 'title', 35, '标题字数不能超过35个字哦'),
      content,
      topicList: topicsIn(content).filter(name => asked.list('topicList').includes(name)),
      createdAt: Date.now(),
      ...mediaOf(asked),
      commentNum: 0,
      earlierLikes: 0,
    }
  }

  function add(post: Post) {
    for (const title of post.topicList) {
      if (community.topics.some(topic => topic.title === title)) continue
      const number = community.topics.length
      const creatorName = world.gamers.get(post.gamerId)?.nickName ?? ''
      community.topics.push({
        topicId: String(301 + number),
        title,
        faceImg: topicFace(number),
        description: '',
        isOfficial: false,
        creatorName,
        views: 0,
      })
    }
    community.posts.unshift(post)
    return ok(post.postId)
  }

  api.post('/post/publishPost', async c => {
    const { gamerId } = mustLogin(c.get('me'))
    const asked = await input(c)
    const post = draft(gamerId, asked, 'post')
    if (!post.content.trim()) refuse('需要输入正文才可发布哦')
    const redPacket = redPacketOf(world, gamerId, post.postId, asked.all.RP)
    return c.json(add({ ...post, isAcceptBounty: asked.flag('isAcceptBounty'), redPacket }))
  })

  api.post('/wenda/publishWenda', async c => {
    const { gamerId } = mustLogin(c.get('me'))
    const asked = await input(c)
    const question = draft(gamerId, asked, 'wenda')
    if (!question.title.trim()) refuse('请填写标题')
    if (!question.gameId) refuse('需要选择游戏才可发布哦')
    const rewardAmount = asked.number('rewardAmount') ?? 0
    if (rewardAmount < 0) refuse('请输入正确金额')
    pay(world, gamerId, rewardAmount)
    return c.json(add({ ...question, question: { rewardAmount, deadline: Date.now() + ANSWER_TIME } }))
  })
}
